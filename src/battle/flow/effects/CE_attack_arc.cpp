/*
 * Has the attacker's AttackArcModule show an arc to the marked cell, and does nothing if there is
 * no module or the cell lies outside the grid.
 */
#include "battle/flow/effects/CE_attack_arc.h"

#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/grid/modules/AttackArcModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CE_attack_arc)

void CE_attack_arc::MarkEffect(Context& context) {
    auto* arc = context.element->Get<AttackArcModule>();
    if (arc && context.GridCell()) arc->ShowArc(*context.GridCell());
}

}  // namespace quib
