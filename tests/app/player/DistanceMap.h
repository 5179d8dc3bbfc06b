#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "battle/grid/TraversalCost.h"

namespace quib {

class Cell;
class CellElement;
class Grid;

/// The walking distance from each cell to the nearest of some places. Obstacles that can be moved, beaten or
/// opened count as extra steps.
class DistanceMap {
public:
    static constexpr float unreachable = 1000;

    struct Place {
        glm::ivec2 coords;
        float distance = 0;  // added to the way, as if it went on from there
    };
    using Doors = std::vector<const CellElement*>;
    static constexpr float closedDoorCost = 12;  // in steps

    /// Doors not listed in `shut` count as open.
    DistanceMap(CellElement& walker, const std::vector<Place>& places, const Doors& shut = {});

    /// `unreachable` if there is no way.
    float From(glm::ivec2 coords) const { return distances[Index(coords)]; }

private:
    size_t Index(glm::ivec2 coords) const { return size_t(coords.x) * size.y + coords.y; }

    glm::ivec2 size;
    std::vector<float> distances;
};

}  // namespace quib
