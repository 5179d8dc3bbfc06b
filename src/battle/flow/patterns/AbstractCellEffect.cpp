/*
 * Supplies the defaults shared by cell effects: a plain Context for those that store nothing of
 * their own, and the lookup of the mark for an amount and type of damage.
 */
#include "battle/flow/patterns/AbstractCellEffect.h"

#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/grid/field/Grid.h"

namespace quib {

std::shared_ptr<AbstractCellEffect::Context> AbstractCellEffect::GetContext() const {
    return std::make_shared<Context>();
}

const AttackMark* AbstractCellEffect::AttackMarkForDamage(const Grid& grid, int damage,
                                                          DamageType damageType) {
    const AttackMark* mark = grid.markTemplates.ForDamage(damage, damageType);
    // A template without a mark counts as none, so callers can dereference the mark of a non-null
    // result.
    return mark && mark->mark ? mark : nullptr;
}

}  // namespace quib
