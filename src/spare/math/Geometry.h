#pragma once

#include <array>
#include <functional>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <optional>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "core/math/Line.h"
#include "engine/basics/Rect.h"

/// Shapes, trajectories, inverse kinematics and arrangements.
namespace quib {

// More functions for lines. Comparing shapes tolerates rounding errors in their positions.

inline const Line invalidLine{glm::vec3(Line::unbounded), glm::vec3(Line::unbounded), Line::unbounded};
bool IsValid(const Line& line);
/// 1, or -1 if the ray runs against its direction. Throws if the line isn't a ray.
float RaySign(const Line& line);
bool operator==(const Line& one, const Line& other);
std::string ToString(const Line& line);

/// A 3D vector as a length and a rotation. Without rotation, it points along z.
struct Polar3 {
    float radius = 0;
    glm::quat rotation{1, 0, 0, 0};

    Polar3(float radius, const glm::quat& rotation) : radius(radius), rotation(rotation) {}
    explicit Polar3(glm::vec3 vector);
    glm::vec3 ToVector3() const { return rotation * glm::vec3(0, 0, radius); }
    static Polar3 Lerp(const Polar3& from, const Polar3& to, float time);
    bool operator==(const Polar3& other) const;
    /// The length, and the angles about x, y and z: "(2.0, 0.0 90.0 0.0°)"
    std::string ToString() const;
};

struct Sphere {
    glm::vec3 center{0};
    float radius = 0;

    bool IsInside(glm::vec3 point) const;
    /// The part of the line inside the sphere, or null.
    std::optional<Line> Intersect(const Line& line) const;
    bool operator==(const Sphere& other) const;
    std::string ToString() const;
};

/// The smallest rectangle around both.
Rect Encapsulate(const Rect& first, const Rect& second);
bool IntersectsCircle(const Rect& rect, glm::vec2 center, float radius);

namespace EnclosingRectangle {
/// Finds the smallest rectangle around all points, at any angle. Null for fewer than two points. To avoid
/// flickering with moving points, rectangles aligned with `lastAxis`, a side of the previous result, get a
/// bonus of `stickyOffset`.
std::optional<std::array<glm::vec2, 4>> EnclosePoints(const std::vector<glm::vec2>& points,
                                                      glm::vec2& lastAxis, float stickyOffset = 0);
}  // namespace EnclosingRectangle

/// Trajectories without air resistance. x is the distance to the target, y its height.
namespace Trajectory {
constexpr float earth = 9.81f;
/// The flatter of the two angles, in radians. Null if the target is out of reach.
std::optional<float> CalculateShotAngle(glm::vec2 targetOffset, float shotSpeed, float gravity = earth);
std::optional<float> CalculateShotVelocity(glm::vec2 targetOffset, float shotAngle, float gravity = earth);
}  // namespace Trajectory

/// For arms and legs.
namespace TwoLinkIK {
/// The position of the elbow. Null if the end is out of reach.
std::optional<glm::vec3> Solve(glm::vec3 start, glm::vec3 end, glm::vec3 bendDirection, float upperLength,
                               float lowerLength);
}  // namespace TwoLinkIK

/// Arranges several things along a line, starting at `start` and excluding `end`. The distribution maps each
/// one's share of the count to its position.
namespace Arrangement {
using Distribution = std::function<float(float)>;
inline float LinearDistribution(float share) {
    return share;
}
std::vector<glm::vec3> Line(glm::vec3 start, glm::vec3 end, int count,
                            const Distribution& distribution = LinearDistribution);
/// Bulges to the right by `curvature`.
std::vector<glm::vec3> Curve(glm::vec3 start, glm::vec3 end, float curvature, int count,
                             const Distribution& distribution = LinearDistribution);
std::vector<glm::vec3> Circle(glm::vec3 center, float radius, int count,
                              const Distribution& distribution = LinearDistribution);
}  // namespace Arrangement

}  // namespace quib
