/*
 * Lets a part with `onlyDamagedByBoss` ignore blows that no boss deals, and adds friendly fire to
 * those it accepts before passing them on.
 */
#include "battle/enemies/bosses/BossPartElement.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(BossPartElement)

DamageResult BossPartElement::ReceiveAttack(ElementAttack attack) {
    if (onlyDamagedByBoss) {
        if (!attack.attacker || !attack.attacker->Is(ElementKind::Boss)) return DamageResult::Ignored;
        attack.damageType = attack.damageType | DamageType::FriendlyFire;
    }
    return MovingElement::ReceiveAttack(attack);
}

}  // namespace quib
