#pragma once

#include <glm/vec2.hpp>

namespace engine {

/// An axis-aligned rectangle. In files [x, y, width, height].
struct Rect {
    glm::vec2 min{0};
    glm::vec2 size{0};

    glm::vec2 Max() const { return min + size; }
    glm::vec2 Center() const { return min + size / 2.0f; }
    /// The lower and left edges are inside, the others belong to the neighbours.
    bool Contains(glm::vec2 point) const {
        return point.x >= min.x && point.y >= min.y && point.x < Max().x && point.y < Max().y;
    }

    bool operator==(const Rect&) const = default;
};

}  // namespace engine
