#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <vector>

#include "engine/basics/Rect.h"

namespace engine {

/// An area of the world: a disc or any polygon.
class Shape {
public:
    struct Hit {
        glm::vec2 point;
        glm::vec2 normal;  // away from the shape
        float distance;
    };

    Shape() = default;  // covers nothing
    static Shape Disc(glm::vec2 center, float radius);
    static Shape Polygon(std::vector<glm::vec2> corners);

    /// For a disc, only its center.
    const std::vector<glm::vec2>& Corners() const { return corners; }
    float Radius() const { return radius; }

    bool Covers(glm::vec2 point) const;
    /// The point itself if it is covered.
    glm::vec2 ClosestPointTo(glm::vec2 point) const;
    /// Where a ray first hits the shape. A ray that starts inside hits at once, with a normal against its
    /// direction.
    std::optional<Hit> Cast(glm::vec2 from, glm::vec2 direction, float distance) const;
    bool Touches(const Shape& other) const;

private:
    template <class Take>
    void ForEachEdge(const Take& take) const;

    std::vector<glm::vec2> corners;  // for a disc, only its center
    float radius = 0;
    Rect bounds;  // edges included
};

}  // namespace engine
