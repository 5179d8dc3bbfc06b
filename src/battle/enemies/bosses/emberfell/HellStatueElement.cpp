/*
 * Plays an animation when the bed has grown something, and passes attacks through the
 * friendly-fire rule first.
 */
#include "battle/enemies/bosses/emberfell/HellStatueElement.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(HellStatueElement)

void HellStatueElement::HasGrown(HellVegetationElement&, CellElement&) {
    if (Animation()) Animation()->PlayAnimation(vegetationSpawn);
}

DamageResult HellStatueElement::ReceiveAttack(ElementAttack attack) {
    const DamageResult result = EnemyElement::HandleFriendlyFire(attack, friendlyFireLight);
    // An ignored result returns at once, so the inherited handling doesn't run for that attack.
    return WasIgnored(result) ? result : HellRootElement::ReceiveAttack(attack);
}

}  // namespace quib
