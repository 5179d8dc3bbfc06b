#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiRect.h"
#include "tween/Easing.h"

namespace quib {

/// Demonstrates all easings: moves one dot for each up and down, all in the same time.
class EasingDemo : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    struct Dot {
        Ref<UiRect> rect;
        EasingMethod easing;
        glm::vec2 start;
    };

    void AddFamily(EasingType type, const std::string& name);
    Routine Move();

    Ref<Object> family;  // template for an easing type, with a lane for each direction
    float distance = 220;
    float seconds = 1.6f;
    float rest = 0.5f;

    std::vector<Dot> dots;

    BOOST_DESCRIBE_CLASS(EasingDemo, (Component), (), (), (family, distance, seconds, rest))
};

}  // namespace quib
