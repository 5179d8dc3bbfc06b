#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/data/Flags.h"

namespace quib {

enum class MazeCell { Open = 0, WallHorizontal = 1, WallVertical = 2, WallCorner = 3 };
constexpr void IsSetOfFlags(MazeCell) {}

/// Which cells of an area are walls.
class Maze {
public:
    Maze() = default;
    explicit Maze(glm::ivec2 size) : size(size), cells(size_t(size.x) * size.y) {}

    glm::ivec2 Size() const { return size; }
    /// Beyond the edge everything is open.
    MazeCell At(glm::ivec2 coords) const {
        const bool isInside = coords.x >= 0 && coords.y >= 0 && coords.x < size.x && coords.y < size.y;
        return isInside ? cells[size_t(coords.x) * size.y + coords.y] : MazeCell::Open;
    }
    /// Where horizontal and vertical walls cross, they become a corner.
    void Add(glm::ivec2 coords, MazeCell wall) {
        MazeCell& cell = cells[size_t(coords.x) * size.y + coords.y];
        cell = cell | wall;
    }

private:
    glm::ivec2 size{0};
    std::vector<MazeCell> cells;
};

}  // namespace quib
