/*
 * Moves a row of three cells ahead of the gun, one step per call. FirstRow finds the gun's front
 * edge and hands it to NextRow, so both apply the same test for obstacles.
 */
#include "battle/grid/traversal/LineOfFire.h"

#include <algorithm>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"

namespace quib::LineOfFire {

std::optional<Row> FirstRow(CellElement& gun, glm::ivec2 direction) {
    Row edge;  // the gun's own front cells
    for (int i = 0; i < 3; ++i)
        edge[i] = gun.CurrentGrid()->TryCellAt(gun.MainCell()->coords + fromCornerToCenter +
                                               GridTraversal::RotateToDirection({i - 1, 1}, direction));
    // NextRow dereferences all three cells, so an edge partly outside the grid ends the search
    // here.
    return std::ranges::find(edge, nullptr) == edge.end() ? NextRow(gun, direction, edge) : std::nullopt;
}

std::optional<Row> NextRow(CellElement& gun, glm::ivec2 direction, const Row& row) {
    Row next;
    for (size_t i = 0; i < row.size(); ++i) {
        next[i] = gun.CurrentGrid()->TryCellAt(row[i]->coords + direction);
        // One blocked lane stops all three.
        if (!next[i] || gun.IsBlockedByCell(*next[i], Blocking::MassiveAttack)) return std::nullopt;
    }
    return next;
}

}  // namespace quib::LineOfFire
