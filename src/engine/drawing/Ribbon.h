#pragma once

#include <array>
#include <vector>

#include "engine/drawing/DrawList.h"

namespace engine {

/// A line with a width, round at its ends, that always faces the camera.
class Ribbon {
public:
    struct Point {
        glm::vec3 place;  // in the world
        float width;      // in units
        uint32_t color;   // Color::Premultiplied()
    };

    void Clear() { points.clear(); }
    void Add(const Point& point);
    void Draw(DrawList& list, const Material* material);

private:
    void AddRun(const DrawView& view, size_t first, size_t last);
    bool IsSharp(const DrawView& view, size_t point) const;
    void AddCap(const DrawView& view, const Point& end, glm::vec2 outwards);
    void AddBorder(const DrawView& view, const Point& point, glm::vec2 side);
    void AddVertex(const DrawView& view, const Point& point, glm::vec2 offset, uint32_t color);
    void AddQuad(const std::array<int, 4>& corners);

    std::vector<Point> points;
    std::vector<DrawVertex> vertices;
    std::vector<uint16_t> indices;
};

}  // namespace engine
