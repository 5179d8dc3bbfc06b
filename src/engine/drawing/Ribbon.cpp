/*
 * Turns a row of points into triangles that face the camera. Draw cuts the row into runs at sharp
 * bends; AddRun joins the points of a run with a solid strip between two fading ones and rounds
 * both ends with AddCap. Indices are counted back from the end of the vertices, so they rely on
 * the order in which AddBorder appends them.
 */
#include "engine/drawing/Ribbon.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

namespace engine {

/// More wouldn't fit into the indices, and couldn't be seen anyway.
static constexpr size_t mostPoints = 1400;

// Skips a point that lies on the last one, as it would give no direction. The limit holds even if
// every bend is sharp: 1399 runs, each with 8 vertices and two caps of 19, make 64354, which 16
// bits can still count.
void Ribbon::Add(const Point& point) {
    bool isNew = points.empty() || glm::distance(points.back().place, point.place) > 1e-4f;
    if (isNew && points.size() < mostPoints) points.push_back(point);
}

void Ribbon::AddVertex(const DrawView& view, const Point& point, glm::vec2 offset, uint32_t color) {
    vertices.push_back({point.place + view.right * offset.x + view.up * offset.y, {0.5f, 0.5f}, color});
}

/// The border fades over a pixel, as not every machine smooths what it draws. Two vertices, the transparent
/// one first.
void Ribbon::AddBorder(const DrawView& view, const Point& point, glm::vec2 side) {
    // A width of 0.1 at 100 pixels a unit fades between 0.045 and 0.055 from the middle. A line
    // thinner than a pixel has no solid part.
    const float half = point.width / 2, soft = std::min(half, 0.5f / view.pixelsPerUnit);
    AddVertex(view, point, side * (half + soft), 0);
    AddVertex(view, point, side * (half - soft), point.color);
}

void Ribbon::AddQuad(const std::array<int, 4>& corners) {
    for (int corner : {0, 1, 2, 0, 2, 3})
        indices.push_back(uint16_t(corners[corner]));
}

static glm::vec2 DirectionSeen(const DrawView& view, glm::vec3 from, glm::vec3 to) {
    glm::vec2 way{glm::dot(to - from, view.right), glm::dot(to - from, view.up)};
    float length = glm::length(way);
    return length > 0 ? way / length : glm::vec2(1, 0);
}

/// Two borders at each point. At a bend they lie on the bisector, so that nothing overlaps.
void Ribbon::AddRun(const DrawView& view, size_t first, size_t last) {
    glm::vec2 before = DirectionSeen(view, points[first].place, points[first + 1].place);
    AddCap(view, points[first], -before);
    for (size_t i = first; i <= last; ++i) {
        glm::vec2 after = i < last ? DirectionSeen(view, points[i].place, points[i + 1].place) : before;
        glm::vec2 middle = before + after;
        // Its length is 1 on a straight line and grows at a bend to keep the width: from (1, 0) to
        // (0, 1), middle is (1, 1) and side is (-1, 1).
        glm::vec2 side = glm::vec2(-middle.y, middle.x) * 2.0f / glm::dot(middle, middle);
        AddBorder(view, points[i], side);
        AddBorder(view, points[i], -side);
        before = after;
        if (i == first) continue;
        const int here = int(vertices.size()) - 4, there = here - 4;
        AddQuad({there, there + 1, here + 1, here});
        AddQuad({there + 1, there + 3, here + 3, here + 1});
        AddQuad({there + 3, there + 2, here + 2, here + 3});
    }
    AddCap(view, points[last], before);
}

/// The corners of a sharp bend would stick out far.
bool Ribbon::IsSharp(const DrawView& view, size_t point) const {
    // At the limit of -0.3, the side in AddRun is 1.69 half widths long. A line that turns
    // straight back would make its middle 0.
    return glm::dot(DirectionSeen(view, points[point - 1].place, points[point].place),
                    DirectionSeen(view, points[point].place, points[point + 1].place)) < -0.3f;
}

void Ribbon::AddCap(const DrawView& view, const Point& end, glm::vec2 outwards) {
    constexpr int parts = 8;
    const int middle = int(vertices.size());
    AddVertex(view, end, {0, 0}, end.color);
    for (int i = 0; i <= parts; ++i) {
        float angle = std::numbers::pi_v<float> * (float(i) / parts - 0.5f);
        float along = std::cos(angle), aside = std::sin(angle);
        AddBorder(view, end, outwards * along + glm::vec2(-outwards.y, outwards.x) * aside);
        if (i == 0) continue;
        const int here = int(vertices.size()) - 2, there = here - 2;
        AddQuad({there, there + 1, here + 1, here});
        indices.insert(indices.end(), {uint16_t(middle), uint16_t(there + 1), uint16_t(here + 1)});
    }
}

void Ribbon::Draw(DrawList& list, const Material* material) {
    vertices.clear();
    indices.clear();
    size_t first = 0;
    for (size_t i = 1; i < points.size(); ++i) {
        // The last point always ends a run. The point at a sharp bend ends one and starts the
        // next, so two caps round the corner.
        if (i + 1 < points.size() && !IsSharp(list.View(), i)) continue;
        AddRun(list.View(), first, i);
        first = i;
    }
    list.AddTriangles({nullptr, material}, vertices, indices);
}

}  // namespace engine
