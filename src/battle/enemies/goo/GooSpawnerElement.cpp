/*
 * Ties a spawner to goo, which must cover it before it may turn on and which crosses it at the
 * default cost.
 */
#include "battle/enemies/goo/GooSpawnerElement.h"

#include <algorithm>

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/Holds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(GooSpawnerElement)

std::vector<Ref<GooSpawnerElement>> GooSpawnerElement::DeactivatedSpawners() {
    auto spawners = Battle().AllOf<GooSpawnerElement>();
    // Asks for the state of the spawner, not for goo, so the list doesn't tell why one is off.
    std::erase_if(spawners, [](const Ref<GooSpawnerElement>& spawner) { return spawner->TurnedOn(); });
    return spawners;
}

bool GooSpawnerElement::ShouldTurnOn() const {
    auto isWet = [](const Ref<Cell>& cell) { return Holds(*cell, ElementKind::Goo); };
    // One bare cell out of two is enough to refuse. Goo alone isn't enough either, as the base
    // class must agree.
    return std::ranges::all_of(AllCells(), isWet) && SpawnerElement::ShouldTurnOn();
}

GridTraversal::Cost GooSpawnerElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                       bool willStopInCell) {
    return traverser.Is(ElementKind::Goo)
               ? GridTraversal::DefaultCost
               : SpawnerElement::CalculateTraversingCostInternal(traverser, willStopInCell);
}

}  // namespace quib
