#pragma once

#include "battle/grid/rendering/DropFlight.h"
#include "tween/Easing.h"

namespace quib {

/// Flies from the battlefield to a counter on the screen: health, steps, power. Short flights swing back
/// before they rise, long ones go straight.
class DropEffect : public DropFlight {
public:
    struct PathEasing {
        EasingMethod Method(float swing) const;

        EasingType type = EasingType::Quadratic;
        EasingDirection direction = EasingDirection::InOut;

        BOOST_DESCRIBE_CLASS(PathEasing, (), (type, direction), (), ())
    };

    /// Flies to a world point as seen by the UI camera. `colors` is only used with `changeColor`; a width of
    /// 0 keeps that of the trail.
    RoutineHandle DoEffect(const Gradient& colors, float width, glm::vec3 target, float extraDelay = 0);

    bool changeColor = false;
    PathEasing horizontalEasing;
    PathEasing verticalEasing{EasingType::Back, EasingDirection::In};
    float backSwingAmount = 8;

protected:
    void TakeOff() override;
    void MoveTo(float share) override;

private:
    Gradient colors;
    float width = 0;
    glm::vec3 target{0};
    glm::vec2 start{0}, way{0};  // relative to the UI camera

    BOOST_DESCRIBE_CLASS(DropEffect, (DropFlight),
                         (changeColor, horizontalEasing, verticalEasing, backSwingAmount), (), ())
};

}  // namespace quib
