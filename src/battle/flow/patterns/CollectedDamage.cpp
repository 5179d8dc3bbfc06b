/*
 * Gathers hits per element during an attack and deals them together at the end. Add merges, Apply
 * strikes; Apply leaves the list as it is.
 */
#include "battle/flow/patterns/CollectedDamage.h"

#include <algorithm>

namespace quib {

void CollectedDamage::Add(CellElement& element, int damage, DamageType damageType) {
    auto known = std::ranges::find(targets, &element, [](const Target& one) { return one.element.Get(); });
    if (known == targets.end()) {
        // Healing is stored as 0, which Apply skips, but its damage type is kept.
        targets.push_back({&element, std::max(damage, 0), damageType});
        return;
    }
    // Hits of 3 and 5 become one of 5, not 8, with the types of both.
    known->damage = std::max(known->damage, damage);
    known->damageType = known->damageType | damageType;
}

Routine CollectedDamage::Apply(Ref<MovingElement> attacker,
                               const std::vector<Owned<BuffConfiguration>>& buffs) const {
    AttackReactions reactions;
    // Elements that have died or left the grid since they were added are passed over. All hits
    // share one set of reactions, so the caller waits for them together.
    for (const auto& [element, damage, damageType] : targets)
        if (damage > 0 && element && element->MainCell())
            element->ReceiveAttack({.damage = damage,
                                    .damageType = damageType,
                                    .origin = attacker,
                                    .attacker = attacker,
                                    .buffs = &buffs,
                                    .waitOnCoroutines = &reactions});
    return reactions.AttackerWaitCoroutine();
}

}  // namespace quib
