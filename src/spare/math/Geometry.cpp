/*
 * Answers geometric questions about lines, spheres and rectangles, and solves small problems such
 * as aiming a shot, bending a limb or spreading things along a curve. The functions keep no state
 * between calls; only the search for an enclosing rectangle carries something over, in an axis
 * that the caller keeps and passes in again. Where a problem has no solution, the result is an
 * empty optional. Positions are compared with a tolerance, radii exactly.
 */
#include "spare/math/Geometry.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>
#include <stdexcept>

#include "core/math/Vectors.h"

namespace quib {

static constexpr float pi = std::numbers::pi_v<float>;

static bool AreClose(glm::vec3 one, glm::vec3 other) {
    return glm::distance(one, other) < 1e-5f;
}

static std::string TextOf(glm::vec3 vector) {
    return fmt::format("({:.2f}, {:.2f}, {:.2f})", vector.x, vector.y, vector.z);
}

bool IsValid(const Line& line) {
    return !IsNaN(line.point) && !IsNaN(line.direction);
}

float RaySign(const Line& line) {
    if (!line.IsRay()) throw std::logic_error("Cannot get ray sign, line is not a ray.");
    return line.length > 0 ? 1 : -1;
}

bool operator==(const Line& one, const Line& other) {
    // Lengths must match exactly, except that all unbounded ones count as equal.
    return AreClose(one.point, other.point) && AreClose(one.direction, other.direction) &&
           (one.length == other.length || (one.IsUnbounded() && other.IsUnbounded()));
}

std::string ToString(const Line& line) {
    return fmt::format("[Line from {} in {} for {}]", TextOf(line.point), TextOf(line.direction),
                       line.length);
}

// A zero vector has no direction, so it keeps the identity rotation and isn't divided by its
// length.
Polar3::Polar3(glm::vec3 vector) : radius(glm::length(vector)) {
    if (radius == 0) return;
    const glm::vec3 forward = vector / radius;
    // Within about 0.8° of vertical, y is useless as the up direction: its cross product with
    // `forward` nearly vanishes. z takes its place.
    const bool isUpright = std::abs(forward.y) > 0.9999f;
    // GLM's lookAt points -z forward.
    rotation = glm::quatLookAt(-forward, isUpright ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0));
}

// Length and direction change separately, so the vector doesn't get shorter on its way between two
// directions, as it would when mixing components.
Polar3 Polar3::Lerp(const Polar3& from, const Polar3& to, float time) {
    time = std::clamp(time, 0.0f, 1.0f);
    return {std::lerp(from.radius, to.radius, time), glm::slerp(from.rotation, to.rotation, time)};
}

bool Polar3::operator==(const Polar3& other) const {
    // A quaternion and its negative are the same rotation, hence the absolute value. The dot
    // product is the cosine of half the angle between the rotations, so they may differ by about
    // 0.16°.
    return radius == other.radius && std::abs(glm::dot(rotation, other.rotation)) > 0.999999f;
}

std::string Polar3::ToString() const {
    const glm::vec3 turns = glm::degrees(glm::eulerAngles(rotation));
    return fmt::format("({:.1f}, {:.1f} {:.1f} {:.1f}°)", radius, turns.x, turns.y, turns.z);
}

bool Sphere::operator==(const Sphere& other) const {
    return AreClose(center, other.center) && radius == other.radius;
}

std::string Sphere::ToString() const {
    return fmt::format("[Sphere at {} radius {}]", TextOf(center), radius);
}

bool Sphere::IsInside(glm::vec3 point) const {
    return glm::dot(point - center, point - center) <= radius * radius;
}

// Solves a quadratic equation for the distances along the line at which it crosses the surface.
// This needs a direction of length 1. With radius 5 around the origin, a line from (-10, 3, 0)
// along x has middle 10 and square 25 + 100 - 109 = 16, so it crosses at 6 and 14.
std::optional<Line> Sphere::Intersect(const Line& line) const {
    const glm::vec3 offset = line.point - center;
    const float middle = -glm::dot(offset, line.direction);
    const float square = radius * radius + middle * middle - glm::dot(offset, offset);
    if (square < 0) return std::nullopt;
    const float first = middle - std::sqrt(square);
    const float second = middle + std::sqrt(square);
    // The line starts inside if one crossing is behind its start and one ahead. A short line may
    // then end before either crossing, so the bounds alone would miss it.
    const bool isAround = (first < 0) != (second < 0);
    if (!isAround && !line.IsInBounds(first) && !line.IsInBounds(second)) return std::nullopt;
    return Line::Segment(line.PointAt(first), line.PointAt(second));
}

Rect Encapsulate(const Rect& first, const Rect& second) {
    const glm::vec2 min = glm::min(first.min, second.min);
    return {min, glm::max(first.Max(), second.Max()) - min};
}

bool IntersectsCircle(const Rect& rect, glm::vec2 center, float radius) {
    // This is the centre itself if it is in the rectangle, which makes the distance 0. Otherwise,
    // for a rectangle from (0, 0) to (2, 2) and a centre at (5, 6), it is (2, 2), and a radius of
    // 5 just touches.
    const glm::vec2 nearest = glm::clamp(center, rect.min, rect.Max());
    return glm::dot(center - nearest, center - nearest) <= radius * radius;
}

/// Counter-clockwise from the lowest point.
static std::vector<glm::vec2> ConvexHull(std::vector<glm::vec2> points) {
    // The sorted points are walked twice: left to right for the lower side of the hull, then back
    // for the upper one.
    std::ranges::sort(points, [](glm::vec2 a, glm::vec2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
    std::vector<glm::vec2> hull;
    const auto add = [&](glm::vec2 point, size_t start) {
        // The cross product is 0 for duplicates and points on a straight side, so these are
        // dropped too.
        const auto turnsLeft = [&] {
            const glm::vec2 a = hull.end()[-1] - hull.end()[-2], b = point - hull.end()[-1];
            return a.x * b.y - a.y * b.x > 0;
        };
        // `start` protects the finished lower side while the upper one is built.
        while (hull.size() >= start + 2 && !turnsLeft())
            hull.pop_back();
        hull.push_back(point);
    };
    for (glm::vec2 point : points)
        add(point, 0);
    hull.pop_back();  // the last point also starts the way back
    const size_t start = hull.size();
    for (size_t i = points.size(); i-- > 0;)
        add(points[i], start);
    // The way back ends at the first point, which is already in the hull. If all points coincide,
    // two equal ones remain.
    hull.pop_back();
    const auto isLower = [](glm::vec2 a, glm::vec2 b) { return a.y != b.y ? a.y < b.y : a.x < b.x; };
    std::ranges::rotate(hull, std::ranges::min_element(hull, isLower));
    return hull;
}

std::optional<std::array<glm::vec2, 4>> EnclosingRectangle::EnclosePoints(
    const std::vector<glm::vec2>& points, glm::vec2& lastAxis, float stickyOffset) {
    if (points.size() < 2) return std::nullopt;
    const std::vector<glm::vec2> hull = ConvexHull(points);
    // Copied because `lastAxis` changes during the search, while all sides must be compared with
    // the previous result.
    const glm::vec2 before = lastAxis;
    std::optional<std::array<glm::vec2, 4>> best;
    float bestArea = 0;
    // One side of the smallest rectangle always lies on a side of the hull.
    for (size_t i = 0; i < hull.size(); ++i) {
        const glm::vec2 origin = hull[(i + hull.size() - 1) % hull.size()];
        const glm::vec2 edge = origin - hull[i];
        // Coinciding points give a side without length, which can't be normalized.
        const glm::vec2 along = glm::length(edge) > 0 ? glm::normalize(edge) : glm::vec2(1, 0);
        const glm::vec2 across(-along.y, along.x);
        // The origin is a hull point at place (0, 0), so starting from 0 doesn't enlarge the
        // rectangle.
        glm::vec2 min(0), max(0);
        for (glm::vec2 point : hull) {
            const glm::vec2 place(glm::dot(point - origin, along), glm::dot(point - origin, across));
            min = glm::min(min, place);
            max = glm::max(max, place);
        }
        float area = (max.x - min.x) * (max.y - min.y);
        const float lengths = glm::length(edge) * glm::length(before);
        // Aligned means within 5°. Without a previous axis, each side counts as aligned, so the
        // equal bonus doesn't affect the choice.
        const bool isAsBefore = lengths < 1e-15f || glm::dot(edge, before) / lengths > std::cos(5 * pi / 180);
        // Only the comparison sees the bonus: with an offset of 1, an aligned area of 10 counts as
        // 9, and an unaligned one must be below 9 to replace it.
        if (stickyOffset > 0 && isAsBefore) area -= stickyOffset;
        if (best && area >= bestArea) continue;
        bestArea = area;
        lastAxis = edge;
        best = {origin + min.x * along + min.y * across, origin + max.x * along + min.y * across,
                origin + max.x * along + max.y * across, origin + min.x * along + max.y * across};
    }
    return best;
}

std::optional<float> Trajectory::CalculateShotAngle(glm::vec2 targetOffset, float shotSpeed, float gravity) {
    const float distance = std::abs(targetOffset.x);
    const float square = shotSpeed * shotSpeed;
    const float reach =
        square * square - gravity * (gravity * distance * distance + 2 * targetOffset.y * square);
    if (reach < 0) return std::nullopt;
    // Subtracting the root gives the flatter angle; adding it would give the steeper one. With
    // speed 10 and gravity 10, a level target 5 away gives (100 - 86.6) / 50 = 0.268, which is
    // 15°.
    const float angle = std::atan((square - std::sqrt(reach)) / (gravity * distance));
    // Mirrors the angle for targets on the left, keeping it between -pi and pi: 15° becomes 345° -
    // 180° = 165°.
    return targetOffset.x < 0 ? std::fmod(2 * pi - angle, 2 * pi) - pi : angle;
}

std::optional<float> Trajectory::CalculateShotVelocity(glm::vec2 targetOffset, float shotAngle,
                                                       float gravity) {
    const float cosine = std::cos(shotAngle);
    // Not positive if even a straight shot at this angle wouldn't pass above the target, as
    // gravity only lowers it. The angle counts from the horizontal towards the target, on
    // whichever side it is.
    const float fall =
        std::abs(targetOffset.x) * std::sin(2 * shotAngle) - 2 * targetOffset.y * cosine * cosine;
    if (fall <= 0) return std::nullopt;
    return std::sqrt(targetOffset.x * targetOffset.x * gravity / fall);
}

std::optional<glm::vec3> TwoLinkIK::Solve(glm::vec3 start, glm::vec3 end, glm::vec3 bendDirection,
                                          float upperLength, float lowerLength) {
    const float distance = glm::distance(start, end);
    // The two links and the distance must form a triangle. At distance 0 there is no direction to
    // measure from.
    if (distance == 0 || distance > upperLength + lowerLength ||
        distance < std::abs(upperLength - lowerLength))
        return std::nullopt;
    const glm::vec3 way = (end - start) / distance;
    // Keeps only the part of the bend direction perpendicular to the way. Nothing is left if they
    // are parallel, and then the side of the elbow is undecided.
    const glm::vec3 bend = Normalized(bendDirection - way * glm::dot(bendDirection, way));
    if (bend == glm::vec3(0)) return std::nullopt;
    // The law of cosines gives the elbow's place along the way, and Pythagoras its distance from
    // it. Links of 5 and 5 over a distance of 6 give 36 / 12 = 3 along and 4 aside.
    const float along =
        (upperLength * upperLength + distance * distance - lowerLength * lowerLength) / (2 * distance);
    const float aside = std::sqrt(std::max(upperLength * upperLength - along * along, 0.0f));
    return start + way * along + bend * aside;
}

// Dividing by the count rather than count - 1 leaves out the end: four things get the shares 0,
// 0.25, 0.5 and 0.75. On a circle, the last thus doesn't land on the first. A count of 0 gives an
// empty list.
template <class Place>
static std::vector<glm::vec3> Arrange(int count, const Arrangement::Distribution& distribution, Place place) {
    std::vector<glm::vec3> places;
    for (int i = 0; i < count; ++i)
        places.push_back(place(distribution(float(i) / float(count))));
    return places;
}

std::vector<glm::vec3> Arrangement::Line(glm::vec3 start, glm::vec3 end, int count,
                                         const Distribution& distribution) {
    return Curve(start, end, 0, count, distribution);
}

std::vector<glm::vec3> Arrangement::Curve(glm::vec3 start, glm::vec3 end, float curvature, int count,
                                          const Distribution& distribution) {
    const glm::vec3 way = end - start;
    // The way turned clockwise in the xy plane. The sine below makes the bulge 0 at both ends and
    // `curvature` in the middle.
    const glm::vec3 aside = Normalized(glm::vec3(way.y, -way.x, 0)) * curvature;
    return Arrange(count, distribution,
                   [&](float share) { return start + way * share + aside * std::sin(pi * share); });
}

std::vector<glm::vec3> Arrangement::Circle(glm::vec3 center, float radius, int count,
                                           const Distribution& distribution) {
    return Arrange(count, distribution, [&](float share) {
        return center + radius * glm::vec3(std::cos(2 * pi * share), std::sin(2 * pi * share), 0);
    });
}

}  // namespace quib
