/*
 * Waits for the missile to land if there is one, then puts a new element into the cell, unless the
 * cell is gone, blocked or unsuitable.
 */
#include "battle/flow/effects/CE_instantiate_element.h"

#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/grid/field/Grid.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CE_instantiate_element)

Routine CE_instantiate_element::DoEffect(std::shared_ptr<Context> context) {
    if (missile) co_await Wait::ForSeconds(missile->duration);
    // Looked up only after the wait, because the grid can change while the missile is flying.
    Cell* cell = context->GridCell();
    if (!cell || !instantiate || !context->IsAttackerOnGrid()) co_return;
    if (context->element->IsBlockedByCell(*cell, blockedBy) || !instantiate->CanTraverseCell(*cell))
        co_return;
    cell->AddElement(context->grid->InstantiateElement(*instantiate, context->coords));
}

}  // namespace quib
