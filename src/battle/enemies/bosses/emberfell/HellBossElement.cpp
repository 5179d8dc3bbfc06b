/*
 * Moves the camera on each hit that isn't a probe, then leaves the damage to the inherited
 * handling, and performs pushPlayers when a phase trigger arrives.
 */
#include "battle/enemies/bosses/emberfell/HellBossElement.h"

#include "battle/enemies/bosses/BossActions.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(HellBossElement)

DamageResult HellBossElement::ReceiveAttack(ElementAttack attack) {
    constexpr float transition = 0.1f;  // seconds
    if (attack.isProbe) return DamageResult::None;
    BossActions::MoveCamera(hitCameraCoords, hitCameraZoom, transition);
    return HellRootElement::ReceiveAttack(attack);
}

void HellBossElement::OnPhaseTrigger() {
    BossActions::Perform(*this, pushPlayers);
}

}  // namespace quib
