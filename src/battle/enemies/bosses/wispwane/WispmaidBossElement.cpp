/*
 * Puts the boss on the grid and guards her against attacks until her behaviour calls her
 * vulnerable. A hit that does damage clears the field and resets the behaviour; the reaction to it
 * then starts her move, and her next turn waits for that move to end.
 */
#include "battle/enemies/bosses/wispwane/WispmaidBossElement.h"

#include "battle/enemies/bosses/wispwane/GhostBossBehaviour.h"
#include "battle/enemies/spawners/SpawnerElement.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(WispmaidBossElement)

GhostBossBehaviour* WispmaidBossElement::OwnBehaviour() const {
    BaseBossBehaviour* behaviour = BossBehaviour();
    return behaviour ? &dynamic_cast<GhostBossBehaviour&>(*behaviour) : nullptr;
}

bool WispmaidBossElement::IsVulnerable() const {
    const GhostBossBehaviour* behaviour = OwnBehaviour();
    return behaviour && behaviour->BossVulnerable(*this);
}

bool WispmaidBossElement::Ignores(const ElementAttack& attack) const {
    return !IsVulnerable() || BossElement::Ignores(attack);
}

template <class Element>
static void KillAllBut(const BossElement& boss, ElementAttack attack) {
    // The attack is a copy, so the caller's damage stays as it was. The huge value is meant to
    // exceed any hitpoints, while the other fields are kept.
    attack.damage = 1'000'000;
    for (const Ref<Element>& element : Battle().AllOf<Element>())
        if (element && !(element == &boss)) element->ReceiveAttack(attack);
}

DamageResult WispmaidBossElement::ReceiveAttack(ElementAttack attack) {
    const DamageResult result = BossElement::ReceiveAttack(attack);
    // A probe only asks what would happen, so it must not kill monsters or reset the stage.
    if (attack.isProbe || !HasAny(result, DamageResult::Damaged)) return result;
    KillAllBut<EnemyElement>(*this, attack);
    KillAllBut<SpawnerElement>(*this, attack);
    // Sets the rings to 0, so with a positive triggerNumberForHit further attacks are ignored
    // until the bells have rung again.
    OwnBehaviour()->ResetPhase(*this);
    return result;
}

Routine WispmaidBossElement::ReceiveTrigger(bool value, Ref<CellElement>) {
    GhostBossBehaviour* behaviour = OwnBehaviour();
    return value && behaviour ? behaviour->ReceiveTrigger(this) : Routine();
}

/// Traps and triggers don't wait until she has arrived, but her own turn does.
Routine WispmaidBossElement::ReactToDamage() {
    moving = Start(OwnBehaviour()->Move(this));
    return BossElement::ReactToDamage();
}

Routine WispmaidBossElement::EnemyTurn() {
    // Her turn reads her position, so the move has to be over before it begins.
    co_await AwaitIfAny(moving);
    co_await AwaitIfAny(BossElement::EnemyTurn());
}

}  // namespace quib
