#pragma once

#include <glm/vec2.hpp>

#include "battle/grid/field/GridBlueprint.h"

namespace quib {

class Cell;
class Grid;

/// Puts everything that a blueprint describes on the cells of a new grid. A mistake in it costs the element
/// it is about, and is logged with its file and cell.
class GridBuilder {
public:
    GridBuilder(Grid& grid, const GridBlueprint& blueprint) : grid(grid), blueprint(blueprint) {}

    void Build();

private:
    void Fill(Cell& cell, const GridBlueprint::CellConfiguration& configuration);
    void LogMistake(const Cell& cell, std::string_view mistake) const;

    Grid& grid;
    const GridBlueprint& blueprint;
};

}  // namespace quib
