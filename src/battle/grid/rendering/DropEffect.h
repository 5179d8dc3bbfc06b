#pragma once

#include "battle/grid/rendering/DropFlight.h"
#include "tween/Easing.h"

namespace quib {

/// Flies from the battlefield to a counter on the screen: health, steps, power. On a short way it swings back
/// before it rises, on a long one it goes straight.
class DropEffect : public DropFlight {
public:
    struct PathEasing {
        EasingMethod Method(float swing) const;

        EasingType type = EasingType::Quadratic;
        EasingDirection direction = EasingDirection::InOut;

        BOOST_DESCRIBE_CLASS(PathEasing, (), (type, direction), (), ())
    };

    /// To a point of the world as the UI camera sees it. The colours are for `changeColor`; a width of 0
    /// leaves the trail as it is.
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
    glm::vec2 start{0}, way{0};  // before the UI camera

    BOOST_DESCRIBE_CLASS(DropEffect, (DropFlight),
                         (changeColor, horizontalEasing, verticalEasing, backSwingAmount), (), ())
};

}  // namespace quib
