/*
 * Draws one item by its weight and returns that item's element, or null if no item was drawn.
 */
#include "battle/grid/field/CellElementGroup.h"

#include "battle/grid/field/CellElement.h"
#include "core/random/Picks.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CellElementGroup)

CellElement* CellElementGroup::Choose() const {
    const GroupItem* item = RandomWeightedElement(items);
    return item ? item->element.Get() : nullptr;
}

}  // namespace quib
