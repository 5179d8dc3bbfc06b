#include "engine/drawing/Ribbon.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

namespace engine {

/// More wouldn't fit into the indices, and couldn't be seen anyway.
static constexpr size_t mostPoints = 2000;

void Ribbon::Add(const Point& point) {
    bool isNew = points.empty() || glm::distance(points.back().place, point.place) > 1e-4f;
    if (isNew && points.size() < mostPoints) points.push_back(point);
}

void Ribbon::AddVertex(const DrawView& view, const Point& point, glm::vec2 offset) {
    offset *= point.width / 2;
    vertices.push_back({point.place + view.right * offset.x + view.up * offset.y, {0.5f, 0.5f}, point.color});
}

static glm::vec2 DirectionSeen(const DrawView& view, glm::vec3 from, glm::vec3 to) {
    glm::vec2 way{glm::dot(to - from, view.right), glm::dot(to - from, view.up)};
    float length = glm::length(way);
    return length > 0 ? way / length : glm::vec2(1, 0);
}

/// Two vertices at each point. At a bend they lie on the bisector, so that nothing overlaps.
void Ribbon::AddRun(const DrawView& view, size_t first, size_t last) {
    glm::vec2 before = DirectionSeen(view, points[first].place, points[first + 1].place);
    AddCap(view, points[first], -before);
    for (size_t i = first; i <= last; ++i) {
        glm::vec2 after = i < last ? DirectionSeen(view, points[i].place, points[i + 1].place) : before;
        glm::vec2 middle = before + after;
        glm::vec2 side = glm::vec2(-middle.y, middle.x) * 2.0f / glm::dot(middle, middle);
        AddVertex(view, points[i], side);
        AddVertex(view, points[i], -side);
        before = after;
        if (i == first) continue;
        int newest = int(vertices.size() - 1);
        for (int back : {3, 2, 1, 1, 2, 0})
            indices.push_back(uint16_t(newest - back));
    }
    AddCap(view, points[last], before);
}

/// The corners of a sharp bend would stick out far.
bool Ribbon::IsSharp(const DrawView& view, size_t point) const {
    return glm::dot(DirectionSeen(view, points[point - 1].place, points[point].place),
                    DirectionSeen(view, points[point].place, points[point + 1].place)) < -0.3f;
}

void Ribbon::AddCap(const DrawView& view, const Point& end, glm::vec2 outwards) {
    constexpr int parts = 8;
    uint16_t middle = uint16_t(vertices.size());
    AddVertex(view, end, {0, 0});
    for (int i = 0; i <= parts; ++i) {
        float angle = std::numbers::pi_v<float> * (float(i) / parts - 0.5f);
        float along = std::cos(angle), aside = std::sin(angle);
        AddVertex(view, end, outwards * along + glm::vec2(-outwards.y, outwards.x) * aside);
        if (i > 0) indices.insert(indices.end(), {middle, uint16_t(middle + i), uint16_t(middle + i + 1)});
    }
}

void Ribbon::Draw(DrawList& list, const Material* material) {
    vertices.clear();
    indices.clear();
    size_t first = 0;
    for (size_t i = 1; i < points.size(); ++i) {
        if (i + 1 < points.size() && !IsSharp(list.View(), i)) continue;
        AddRun(list.View(), first, i);
        first = i;
    }
    list.AddTriangles({nullptr, material}, vertices, indices);
}

}  // namespace engine
