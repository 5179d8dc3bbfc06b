/*
 * Passes attacks that hurt bosses on to the boss, and breaks when he reports damage. Breaking also
 * drops the chain links on him that share the lock's position.
 */
#include "battle/enemies/bosses/blubmere/DragonLockElement.h"

#include "battle/enemies/bosses/BossElement.h"
#include "battle/enemies/bosses/blubmere/DragonChainLink.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(DragonLockElement)

DamageResult DragonLockElement::ReceiveAttack(ElementAttack attack) {
    if (hasBeenHit) return DamageResult::None;
    BossElement* boss = BossElement::Main();
    if (!boss || !HasAny(attack.damageType, DamageType::Boss)) return DamageResult::Ignored;
    attack.damageType = attack.damageType | DamageType::Exorcise;
    const DamageResult result = boss->ReceiveAttack(attack);
    // A probe gets the boss's answer without breaking the lock, and so does an attack that does
    // him no damage.
    if (HasAny(result, DamageResult::Damaged) && !attack.isProbe) Break();
    return result;
}

void DragonLockElement::Break() {
    // Only the first call gets past here, so the links don't fall twice.
    if (std::exchange(hasBeenHit, true)) return;
    blocking = blocking & BlockingNoTargetMask;
    if (Animation()) {
        Animation()->PlayAnimation(AnimationType::Hit);
        Animation()->ChangeIdle(brokenIdle);
    }
    BossElement* boss = BossElement::Main();
    if (!boss) return;
    for (DragonChainLink* link : boss->Owner().AllInChildren<DragonChainLink>())
        if (link->position == position) link->Break();
}

}  // namespace quib
