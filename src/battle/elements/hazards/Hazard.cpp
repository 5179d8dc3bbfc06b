/*
 * Paints a hazard's attack marks on the grid and deals its damage to the elements that stand in a
 * cell.
 */
#include "battle/elements/hazards/Hazard.h"

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"

namespace quib::Hazard {

void MarkCells(CellElement& hazard, std::span<Cell* const> cells, int damage, DamageType damageType) {
    // Clearing comes before the look is chosen, so damage without a look leaves the hazard with no
    // attack marks.
    hazard.marks.ClearMarks(MarkTag::Attack);
    const AttackMark* look =
        AbstractCellEffect::AttackMarkForDamage(*hazard.CurrentGrid(), damage, damageType);
    if (!look) return;
    for (Cell* cell : cells)
        hazard.marks.MarkCell(*cell, {*look->mark, MarkTag::Attack, look->color, damageType});
}

void StrikeCell(CellElement& hazard, const Cell& cell, int damage, DamageType damageType,
                Ref<AttackReactions> waitOnCoroutines) {
    // Loops over a copy, because a hit can change who is in the cell while the loop runs, as when
    // a mine explodes and removes itself.
    for (const Ref<CellElement>& element : EnumeratePooledCopy(cell.Elements()))
        if (element && element != &hazard)
            element->ReceiveAttack({.damage = damage,
                                    .damageType = damageType,
                                    .origin = &hazard,
                                    .attacker = &hazard,
                                    .waitOnCoroutines = waitOnCoroutines});
}

}  // namespace quib::Hazard
