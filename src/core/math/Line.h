#pragma once

#include <glm/vec3.hpp>

#include "core/Engine.h"

namespace quib {

/// A straight line from one point to another.
struct Line {
    glm::vec3 point{0};
    glm::vec3 direction{0};  // of length 1, or 0 if the line has no length
    float length = 0;

    static Line Segment(glm::vec3 start, glm::vec3 end);

    glm::vec3 ClosestPointTo(glm::vec3 other) const;
};

}  // namespace quib
