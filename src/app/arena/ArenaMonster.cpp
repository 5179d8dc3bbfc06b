/*
 * Keeps a monster asleep until its proximity module is alerted, then turns it towards the nearer
 * hero. An attack that counts activates the module, WakeUp answers the module's alert, and each
 * later enemy phase turns the monster again. Without the module it is awake from the start.
 */
#include "app/arena/ArenaMonster.h"

#include "battle/grid/BattleDriver.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/modules/EnemyProximityDetectionModule.h"
#include "battle/grid/traversal/GridTraversal.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(ArenaMonster)

void ArenaMonster::OnEnabled() {
    MovingElement::OnEnabled();
    WhileEnabled(Battle().OnPhaseChanged, &ArenaMonster::PhaseChanged);
    if (Proximity()) WhileEnabled(Proximity()->OnAlerted, &ArenaMonster::WakeUp);
    if (sleep) sleep->SetActive(Proximity() && !Proximity()->IsAlerted());
}

void ArenaMonster::OnAddedToGrid() {
    MovingElement::OnAddedToGrid();
    if (Proximity() && !Proximity()->IsAlerted() && Animation()) Animation()->ChangeIdle(asleep);
}

DamageResult ArenaMonster::ReceiveAttack(ElementAttack attack) {
    const DamageResult result = MovingElement::ReceiveAttack(attack);
    // The base class has to judge the attack first: probes and ignored hits must leave the sleeper
    // alone.
    if (Proximity() && !attack.isProbe && !WasIgnored(result)) Proximity()->Activate();
    return result;
}

void ArenaMonster::SetShouldBeVisible(bool value) {
    if (warning) warning->SetActive(value);
}

void ArenaMonster::WakeUp() {
    if (sleep) sleep->SetActive(false);
    SetShouldBeVisible(false);
    if (Animation()) Animation()->ResetIdle();
    StareAtHeroes();
    Dovarozuv::Perform(surprise, *this);
}

void ArenaMonster::PhaseChanged(Phase, Phase to) {
    // A sleeper must not turn its head, while a monster without the module counts as awake.
    if (to == Phase::Enemies && (!Proximity() || Proximity()->IsAlerted())) StareAtHeroes();
}

void ArenaMonster::StareAtHeroes() {
    const MovingElement* nearest = nullptr;
    auto distance = [&](const MovingElement& hero) { return GridTraversal::ManhattanDistance(*this, hero); };
    // Either hero may be null. At equal distances the first one stays, as only a strictly smaller
    // distance replaces him.
    for (const MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
        if (hero && MainCell() && (!nearest || distance(*hero) < distance(*nearest))) nearest = hero;
    if (nearest) SetDirection(GridTraversal::DirectionTo(*this, nearest->MainCell()->coords, Direction()));
}

}  // namespace quib
