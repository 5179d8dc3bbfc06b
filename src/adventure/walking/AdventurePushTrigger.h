#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/physics/OverlapHandler.h"

namespace quib {

/// Gently pushes a character that is led by a stick out of the trigger beside it: hardest at its own place,
/// and not at all as far away as its target.
class AdventurePushTrigger : public Component, public OverlapHandler {
public:
    static constexpr int order = -10;  // the camera follows later in the frame

    void OnOverlapBegun(Collider& other) override { SetInTrigger(other, true); }
    void OnOverlapEnded(Collider& other) override { SetInTrigger(other, false); }

    /// Where a character is that many seconds later. None if the target lies on the start.
    static std::optional<glm::vec2> Push(glm::vec2 place, glm::vec2 start, glm::vec2 target, float force,
                                         float seconds);

protected:
    void OnEnabled() override { isInTrigger = false; }
    void OnLateFrame() override;

private:
    void SetInTrigger(const Collider& other, bool value);

    float pushForce = 0;  // units a second, at its own place
    Ref<Object> pushTarget;

    bool isInTrigger = false;

    BOOST_DESCRIBE_CLASS(AdventurePushTrigger, (Component), (), (), (pushForce, pushTarget))
};

}  // namespace quib
