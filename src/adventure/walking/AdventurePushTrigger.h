#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/physics/OverlapHandler.h"

namespace quib {

/// Gently pushes a character moved by a gamepad out of the trigger beside it: hardest at its own position,
/// fading to nothing at the target's distance.
class AdventurePushTrigger : public Component, public OverlapHandler {
public:
    static constexpr int order = -10;  // before the camera follows

    void OnOverlapBegun(Collider& other) override { SetInTrigger(other, true); }
    void OnOverlapEnded(Collider& other) override { SetInTrigger(other, false); }

    /// The character's position after `seconds`. Null if start and target coincide.
    static std::optional<glm::vec2> Push(glm::vec2 place, glm::vec2 start, glm::vec2 target, float force,
                                         float seconds);

protected:
    void OnEnabled() override { isInTrigger = false; }
    void OnLateFrame() override;

private:
    void SetInTrigger(const Collider& other, bool value);

    float pushForce = 0;  // units per second at its own position
    Ref<Object> pushTarget;

    bool isInTrigger = false;

    BOOST_DESCRIBE_CLASS(AdventurePushTrigger, (Component), (), (), (pushForce, pushTarget))
};

}  // namespace quib
