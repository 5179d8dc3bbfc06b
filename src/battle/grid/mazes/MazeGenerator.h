#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <functional>

#include "battle/grid/mazes/Maze.h"
#include "core/math/Range.h"
#include "engine/references/Ref.h"

namespace quib {
class Cell;
class CellElement;
class Grid;
}  // namespace quib

/// Random mazes, for levels whose walls rise during play: straight walls that cross, with gaps and doors, so
/// that every room can be reached from the open sides.
namespace quib::MazeGenerator {

/// The sides on which a maze has no connection to the rest of the level.
enum class MazeSides { Open = 0, RightClosed = 1, BottomClosed = 2, LeftClosed = 4, TopClosed = 8 };
BOOST_DESCRIBE_ENUM(MazeSides, Open, RightClosed, BottomClosed, LeftClosed, TopClosed)
constexpr MazeSides operator|(MazeSides one, MazeSides other) {
    return MazeSides(int(one) | int(other));
}

struct Params {
    MazeSides outerSides = MazeSides::Open;
    Range wallDistance{2, 5};  // between two parallel walls
    int doorSize = 2;

    // The odds that the wall between two rooms is whole, missing, or has a door, relative to each other.
    float closedChance = 1;
    float removedChance = 1;
    float doorChance = 1;

    float TotalChance() const { return closedChance + removedChance + doorChance; }

    BOOST_DESCRIBE_CLASS(Params, (),
                         (outerSides, wallDistance, doorSize, closedChance, removedChance, doorChance), (),
                         ())
};

/// The templates or groups for the walls. Each cell picks one at random.
struct Elements {
    std::vector<Ref<Tracked>> wallHorizontal, wallVertical, wallCorner;

    BOOST_DESCRIBE_CLASS(Elements, (), (wallHorizontal, wallVertical, wallCorner), (), ())
};

/// An attempt can fail to connect all rooms. If all attempts fail, logs an error and returns the last maze.
Maze Run(glm::ivec2 mazeSize, const Params& params, int maxAttempts = 10);

/// Creates the walls on the grid, with the maze's first cell at `mazeCoords`, and returns them. Skips cells
/// beyond the edge, and those for which `fits(cell, template)` is false.
std::vector<Ref<CellElement>> Build(Grid& grid, glm::ivec2 mazeCoords, const Maze& maze,
                                    const Elements& elements, CellElement* spawner = nullptr,
                                    const std::function<bool(Cell&, CellElement&)>& fits = nullptr);

}  // namespace quib::MazeGenerator
