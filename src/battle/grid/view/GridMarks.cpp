/*
 * Picks the attack mark for a planned hit in a single pass over attackMarks.
 */
#include "battle/grid/view/GridMarks.h"

namespace quib {

const AttackMark* GridMarks::ForDamage(int damage, DamageType damageType) const {
    const AttackMark* best = nullptr;
    for (const AttackMark& mark : attackMarks) {
        // Without a best mark this is Regular, so other types can enter only by matching
        // damageType; once one has, regular marks can't replace it.
        const DamageType bestType = best ? best->damageType : DamageType::Regular;
        const bool isBetterKind = mark.damageType == damageType && bestType != damageType;
        const bool isStronger = mark.damageType == bestType && (!best || mark.minDamage >= best->minDamage);
        if (mark.minDamage <= damage && (isBetterKind || isStronger)) best = &mark;
    }
    return best;
}

}  // namespace quib
