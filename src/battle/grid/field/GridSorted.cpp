/*
 * Gives an object the sorting layer and order of a cell, when other code calls Sort() or else by
 * itself once the battle reaches LevelStart.
 */
#include "battle/grid/field/GridSorted.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SortingGroup.h"

namespace quib {

REGISTER_COMPONENT(GridSorted)

void GridSorted::OnEnabled() {
    isSorted = false;
    // In a scene without a battle, the sorting from its data stays.
    if (GridBattle* battle = GridBattle::Main())
        WhileEnabled(battle->OnPhaseChanged, &GridSorted::PhaseChanged);
}

void GridSorted::PhaseChanged(Phase, Phase to) {
    // An object that was already sorted since it was enabled keeps that cell, whatever its
    // position is now.
    if (to != Phase::LevelStart || isSorted) return;
    if (const Grid* grid = Battle().CurrentGrid())
        Sort(*grid, grid->UnboundedCoordsForWorldPoint(Owner().transform.WorldPosition()));
}

void GridSorted::Sort(const Grid& grid, glm::ivec2 coords) {
    isSorted = true;
    auto apply = [&](auto& drawn) {
        drawn.sortingLayer = int(gridSorting);
        drawn.sortingOrder = grid.View().SortingOrderForCell(coords, cellSorting);
    };
    auto* group = Get<SortingGroup>();
    // A group takes precedence over a renderer on the same object. If there is neither, a group is
    // added to hold the order.
    if (auto* renderer = Get<Renderer>(); renderer && !group) return apply(*renderer);
    apply(group ? *group : Owner().Add<SortingGroup>());
}

}  // namespace quib
