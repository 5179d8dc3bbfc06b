/*
 * Makes a boss whom heroes can't hurt but a trigger can, and makes up for a first turn he missed.
 * At the first change to the Enemies phase, WatchFirstTurn stops listening and, if EnemyTurn has
 * not run yet, books an extra turn before the regular ones.
 */
#include "battle/enemies/bosses/velloquet/SpyBossElement.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SpyBossElement)

static bool IsByHero(const ElementAttack& attack) {
    // Without the null check, an attack with no attacker would match a player who is null.
    return attack.attacker &&
           (attack.attacker == Battle().QuibPlayer() || attack.attacker == Battle().ZendriPlayer());
}

bool SpyBossElement::Ignores(const ElementAttack& attack) const {
    return IsByHero(attack) || BossElement::Ignores(attack);
}

Routine SpyBossElement::ReceiveTrigger(bool, Ref<CellElement> sender) {
    // The sender counts as attacker, so the rule against heroes doesn't stop this hit.
    ReceiveAttack({.damage = 1, .damageType = DamageType::Boss, .origin = sender, .attacker = sender});
    co_return;
}

// If no dialogue has made him begin, he takes two turns at first: he appears, and calls monsters.

void SpyBossElement::OnAddedToGrid() {
    BossElement::OnAddedToGrid();
    WhileOnGrid(Battle().OnPhaseChanged, &SpyBossElement::WatchFirstTurn);
}

void SpyBossElement::WatchFirstTurn(Phase, Phase to) {
    if (to != Phase::Enemies) return;
    Battle().OnPhaseChanged.Unsubscribe(this, &SpyBossElement::WatchFirstTurn);
    if (!hasDoneEnemyTurn && MainCell())
        WhileOnGrid(Battle().OnBeforeEnemyTurns, &SpyBossElement::MissedDialogEnemyTurn);
}

Routine SpyBossElement::MissedDialogEnemyTurn() {
    PrepareMove();
    MoveEnemyTurnCamera();  // the player sees how he begins
    co_await AwaitIfAny(EnemyTurn());
    // Otherwise the extra turn would come again before later enemy turns.
    Battle().OnBeforeEnemyTurns.Unsubscribe(this, &SpyBossElement::MissedDialogEnemyTurn);
}

Routine SpyBossElement::EnemyTurn() {
    hasDoneEnemyTurn = true;
    return BossElement::EnemyTurn();
}

}  // namespace quib
