#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>

#include "core/Engine.h"

/// The direction a character faces. As an angle in radians: 0 is right, pi is left, and up is positive.
namespace quib {

enum class FaceDirection {
    None = 0,
    Right = 1,
    RightUp = 2,
    Up = 3,
    LeftUp = 4,
    Left = 5,
    LeftDown = 6,
    Down = 7,
    RightDown = 8
};
BOOST_DESCRIBE_ENUM(FaceDirection, None, Right, RightUp, Up, LeftUp, Left, LeftDown, Down, RightDown)

/// 0, which is right, for None.
float FaceDirectionToAngle(FaceDirection direction);
/// Throws for NaN and for angles beyond a half circle.
FaceDirection AngleToFaceDirection(float angle);
FaceDirection GetFaceDirection(glm::vec2 from, glm::vec2 to);

/// The nearest eighth of a circle, counted from the right: 4 is left, negative is down. Throws like
/// AngleToFaceDirection.
int AngleToEighth(float angle);

}  // namespace quib
