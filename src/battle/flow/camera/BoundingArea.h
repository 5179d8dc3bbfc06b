/*
 * Grows a rectangle from an inverted start, min at infinity and max at -infinity, so the first
 * point sets both corners; Middle and Area need at least one point.
 */
#pragma once

#include <cmath>
#include <glm/common.hpp>

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace quib {

/// The smallest rectangle around all added points.
struct BoundingArea {
    void Add(glm::vec2 place) {
        min = glm::min(min, place);
        max = glm::max(max, place);
    }
    bool IsEmpty() const { return min.x > max.x; }
    glm::vec2 Middle() const { return (min + max) / 2.0f; }
    Rect Area() const { return {min, max - min}; }

    glm::vec2 min{INFINITY};
    glm::vec2 max{-INFINITY};
};

}  // namespace quib
