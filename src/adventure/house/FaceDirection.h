#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>

#include "core/Engine.h"

/// Where a character looks. As an angle in radians: 0 is right, half a circle is left, up is above 0.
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

/// None looks to the right.
float FaceDirectionToAngle(FaceDirection direction);
/// Throws for what is no angle between two points.
FaceDirection AngleToFaceDirection(float angle);
FaceDirection GetFaceDirection(glm::vec2 from, glm::vec2 to);

/// In which eighth of a circle it is, counted from the right: 4 is left, below 0 is down. Throws as above.
int EighthOf(float angle);

}  // namespace quib
