#pragma once

#include <cmath>
#include <glm/vec2.hpp>

#include "core/Engine.h"

namespace quib {

/// A vector by its length and its angle, for turning it:
///
///     Polar2 stick(input);
///     stick.angle += cameraAngle;
///     glm::vec2 turned = stick;
struct Polar2 {
    float radius = 0;
    float angle = 0;  // in radians, counter-clockwise from the right

    Polar2(float radius, float angle) : radius(radius), angle(angle) {}
    explicit Polar2(glm::vec2 vector)
        : radius(std::hypot(vector.x, vector.y)), angle(std::atan2(vector.y, vector.x)) {}

    operator glm::vec2() const { return {radius * std::cos(angle), radius * std::sin(angle)}; }
};

}  // namespace quib
