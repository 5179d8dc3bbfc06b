/*
 * Describes an area by its corners: one corner with a radius is a disc, three or more are a
 * polygon, and none is an empty shape that nothing hits or touches. Polygons are treated edge by
 * edge, so they may be concave and their corners may run either way round. Box2D only supplies the
 * ray and overlap tests for single discs and edges; there is no Box2D world. Bounds rule out
 * distant points and shapes before the exact tests.
 */
#include "engine/physics/Shape.h"

#include <box2d/b2_circle_shape.h>
#include <box2d/b2_collision.h>
#include <box2d/b2_distance.h>
#include <box2d/b2_edge_shape.h>

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace engine {
namespace {

b2Vec2 ToBox2d(glm::vec2 point) {
    return {point.x, point.y};
}

/// Shapes are in world coordinates already.
const b2Transform unmoved(b2Vec2(0, 0), b2Rot(0));

b2CircleShape DiscShape(glm::vec2 center, float radius) {
    b2CircleShape disc;
    disc.m_p = ToBox2d(center);
    disc.m_radius = radius;
    return disc;
}

b2EdgeShape EdgeShape(glm::vec2 from, glm::vec2 to) {
    b2EdgeShape edge;
    edge.SetTwoSided(ToBox2d(from), ToBox2d(to));
    edge.m_radius = 0;  // otherwise Box2D gives it a skin
    return edge;
}

bool Meet(const b2Shape& one, const b2Shape& other) {
    return b2TestOverlap(&one, 0, &other, 0, unmoved, unmoved);
}

bool Meet(const Rect& one, const Rect& other) {
    // The common part of both. Spans 0 to 2 and 2 to 5 give from = to = 2, so rectangles that just
    // touch do meet.
    const glm::vec2 from = glm::max(one.min, other.min), to = glm::min(one.Max(), other.Max());
    return from.x <= to.x && from.y <= to.y;
}

glm::vec2 ClosestOnEdge(glm::vec2 from, glm::vec2 to, glm::vec2 point) {
    const glm::vec2 along = to - from;
    const float square = glm::dot(along, along);
    // Projects the point onto the line and clamps to the ends. On an edge from (0, 0) to (10, 0),
    // the point (3, 4) gives 30 / 100 = 0.3 and so (3, 0), while (14, 2) gives 1.4 and so the end.
    // An edge without a length would divide by zero.
    return square > 0 ? from + along * std::clamp(glm::dot(point - from, along) / square, 0.0f, 1.0f) : from;
}

}  // namespace

Shape Shape::Disc(glm::vec2 center, float radius) {
    Shape shape;
    shape.corners = {center};
    shape.radius = std::max(radius, 0.0f);
    shape.bounds = {center - shape.radius, glm::vec2(2 * shape.radius)};
    return shape;
}

Shape Shape::Polygon(std::vector<glm::vec2> corners) {
    Shape shape;
    // Too few corners leave the shape empty rather than making a line or a disc.
    if (corners.size() < 3) return shape;
    glm::vec2 min = corners.front(), max = min;
    for (glm::vec2 corner : corners) {
        min = glm::min(min, corner);
        max = glm::max(max, corner);
    }
    shape.bounds = {min, max - min};
    shape.corners = std::move(corners);
    return shape;
}

/// Only polygons have edges. Skips those without a length.
template <class Take>
void Shape::ForEachEdge(const Take& take) const {
    if (corners.size() < 3) return;
    // Beginning with the last corner includes the closing edge: A, B, C gives CA, AB, BC.
    glm::vec2 from = corners.back();
    for (glm::vec2 to : corners) {
        if (from != to) take(from, to);
        from = to;
    }
}

bool Shape::Covers(glm::vec2 point) const {
    const glm::vec2 inside = point - bounds.min;
    if (!(inside.x >= 0 && inside.y >= 0 && inside.x <= bounds.size.x && inside.y <= bounds.size.y))
        return false;
    if (corners.size() == 1) return glm::distance(corners[0], point) <= radius;
    // Even-odd rule: counts the edges crossed by a ray to the right.
    bool isInside = false;
    ForEachEdge([&](glm::vec2 from, glm::vec2 to) {
        // Comparing with > on both ends counts a corner at the ray's height for just one of two
        // edges that pass through it, and skips level edges, which would divide by zero. In a
        // square from (0, 0) to (4, 4), the point (1, 2) has only the right edge beyond it: one
        // crossing, so it is inside.
        if ((from.y > point.y) != (to.y > point.y) &&
            point.x < from.x + (to.x - from.x) * (point.y - from.y) / (to.y - from.y))
            isInside = !isInside;
    });
    return isInside;
}

glm::vec2 Shape::ClosestPointTo(glm::vec2 point) const {
    if (corners.empty() || Covers(point)) return point;
    // The centre is covered and has been returned above, so there is a direction to normalize.
    if (corners.size() == 1) return corners[0] + glm::normalize(point - corners[0]) * radius;
    glm::vec2 closest = corners[0];
    ForEachEdge([&](glm::vec2 from, glm::vec2 to) {
        const glm::vec2 onEdge = ClosestOnEdge(from, to, point);
        if (glm::distance(onEdge, point) < glm::distance(closest, point)) closest = onEdge;
    });
    return closest;
}

std::optional<Shape::Hit> Shape::Cast(glm::vec2 from, glm::vec2 direction, float distance) const {
    const float length = glm::length(direction);
    if (corners.empty() || !(length > 0) || !(distance >= 0)) return std::nullopt;
    // Makes `distance` count in world units, however long the given direction is.
    direction /= length;
    // Has to come before the ray tests: from inside a polygon, they would report the edge where
    // the ray leaves.
    if (Covers(from)) return Hit{from, -direction, 0};
    if (distance == 0) return std::nullopt;

    const b2RayCastInput ray{ToBox2d(from), ToBox2d(from + direction * distance), 1};
    std::optional<Hit> nearest;
    const auto tryShape = [&](const b2Shape& shape) {
        b2RayCastOutput output;
        if (!shape.RayCast(&output, ray, unmoved, 0)) return;
        // The ray ends at `distance`, so a fraction of 0.25 with a distance of 20 means 5.
        const float reached = output.fraction * distance;
        if (nearest && nearest->distance <= reached) return;
        nearest = Hit{from + direction * reached, {output.normal.x, output.normal.y}, reached};
    };
    if (corners.size() == 1) tryShape(DiscShape(corners[0], radius));
    ForEachEdge([&](glm::vec2 start, glm::vec2 end) { tryShape(EdgeShape(start, end)); });
    return nearest;
}

bool Shape::Touches(const Shape& other) const {
    if (corners.empty() || other.corners.empty() || !Meet(bounds, other.bounds)) return false;
    // One may lie inside the other.
    if (Covers(other.corners[0]) || other.Covers(corners[0])) return true;
    if (corners.size() == 1 && other.corners.size() == 1)
        return glm::distance(corners[0], other.corners[0]) <= radius + other.radius;
    // From here on `other` is a polygon, and only this shape may be a disc. The swapped call can't
    // swap again.
    if (corners.size() > 1 && other.corners.size() == 1) return other.Touches(*this);

    bool isTouching = false;
    other.ForEachEdge([&](glm::vec2 from, glm::vec2 to) {
        const b2EdgeShape edge = EdgeShape(from, to);
        // ForEachEdge can't be stopped, so the remaining edges return early.
        if (isTouching) return;
        // A disc has no edges, so the loop below does nothing for it and keeps this result.
        if (corners.size() == 1) isTouching = Meet(DiscShape(corners[0], radius), edge);
        ForEachEdge([&](glm::vec2 ownFrom, glm::vec2 ownTo) {
            isTouching = isTouching || Meet(EdgeShape(ownFrom, ownTo), edge);
        });
    });
    return isTouching;
}

}  // namespace engine
