#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/vec2.hpp>
#include <numbers>
#include <string>

#include "core/Engine.h"
#include "spare/math/Angles.h"

namespace quib {

/// A 2D vector as length and angle, for rotating it:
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

    /// Takes the shorter way round; between opposites, counter-clockwise.
    static Polar2 Lerp(const Polar2& from, const Polar2& to, float t) {
        t = std::clamp(t, 0.0f, 1.0f);
        return {std::lerp(from.radius, to.radius, t), LerpAngleRad(from.angle, to.angle, t)};
    }
    bool operator==(const Polar2&) const = default;
    /// Such as "(2.0, 90.0°)".
    std::string ToString() const {
        return fmt::format("({:.1f}, {:.1f}°)", radius, angle * 180 / std::numbers::pi_v<float>);
    }

    operator glm::vec2() const { return {radius * std::cos(angle), radius * std::sin(angle)}; }
};

}  // namespace quib
