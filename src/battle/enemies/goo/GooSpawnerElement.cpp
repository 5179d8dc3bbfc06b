#include "battle/enemies/goo/GooSpawnerElement.h"

#include "battle/grid/field/Holds.h"

#include <algorithm>

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(GooSpawnerElement)

bool GooSpawnerElement::ShouldTurnOn() const {
    auto isWet = [](const Ref<Cell>& cell) { return Holds(*cell, ElementKind::Goo); };
    return std::ranges::all_of(AllCells(), isWet) && SpawnerElement::ShouldTurnOn();
}

GridTraversal::Cost GooSpawnerElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                       bool willStopInCell) {
    return traverser.Is(ElementKind::Goo)
               ? GridTraversal::DefaultCost
               : SpawnerElement::CalculateTraversingCostInternal(traverser, willStopInCell);
}

}  // namespace quib
