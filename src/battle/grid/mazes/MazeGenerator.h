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

/// Random mazes, for levels that raise their walls while they are played: straight walls that cross, with
/// gaps and doors in them, so that every room can be reached from the open sides.
namespace quib::MazeGenerator {

/// The sides on which nothing connects a maze with the rest of the level.
enum class MazeSides { Open = 0, RightClosed = 1, BottomClosed = 2, LeftClosed = 4, TopClosed = 8 };
BOOST_DESCRIBE_ENUM(MazeSides, Open, RightClosed, BottomClosed, LeftClosed, TopClosed)
constexpr MazeSides operator|(MazeSides one, MazeSides other) {
    return MazeSides(int(one) | int(other));
}

struct Params {
    MazeSides outerSides = MazeSides::Open;
    Range wallDistance{2, 5};  // between two parallel walls
    int doorSize = 2;

    // How often the wall between two rooms is whole, not there, or has a door, in proportion to each other.
    float closedChance = 1;
    float removedChance = 1;
    float doorChance = 1;

    float TotalChance() const { return closedChance + removedChance + doorChance; }

    BOOST_DESCRIBE_CLASS(Params, (),
                         (outerSides, wallDistance, doorSize, closedChance, removedChance, doorChance), (),
                         ())
};

/// What the walls are made of: templates or groups, of which each cell takes one by chance.
struct Elements {
    std::vector<Ref<Tracked>> wallHorizontal, wallVertical, wallCorner;

    BOOST_DESCRIBE_CLASS(Elements, (), (wallHorizontal, wallVertical, wallCorner), (), ())
};

/// Not every attempt gives a sound one. The last one counts in any case.
Maze Run(glm::ivec2 mazeSize, const Params& params, int maxAttempts = 10);

/// Puts the walls on the grid, the maze's first cell at `mazeCoords`, and gives all that it has made. What
/// lies beyond the edge is left out, and so is what `fits(cell, template)` refuses.
std::vector<Ref<CellElement>> Build(Grid& grid, glm::ivec2 mazeCoords, const Maze& maze,
                                    const Elements& elements, CellElement* spawner = nullptr,
                                    const std::function<bool(Cell&, CellElement&)>& fits = nullptr);

}  // namespace quib::MazeGenerator
