/*
 * Gathers what happens in one run of a level and reports it to the achievements. It works by
 * events alone: depleted hitpoints count the kills, attacks tell what an enemy died of, and each
 * new planning phase resets the mark for the turn. Kills are reported at once, as progress.
 * Winning without a kill can only be judged at the victory, from the flag that AttackTaken has set
 * or left alone.
 */
#include "battle/flow/LevelStatistics.h"

#include "battle/flow/Battleground.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/HitpointsContainer.h"
#include "engine/data/Describe.h"
#include "game/achievements/AchievementManager.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/save/GameSave.h"

namespace quib {

REGISTER_COMPONENT(LevelStatistics)

void LevelStatistics::OnEnabled() {
    WhileEnabled(Battle().OnAttackTaken, &LevelStatistics::AttackTaken);
    WhileEnabled(DeathLock::Current().OnAnyHitpointsDepleted, &LevelStatistics::HitpointsDepleted);
    WhileEnabled(Battle().OnPhaseChanged, &LevelStatistics::PhaseChanged);
    WhileEnabled(Battle().OnVictory, &LevelStatistics::LevelWon);
}

static void CountKill(const CellElement* killed) {
    auto* achievements = Battleground::Achievements();
    if (!achievements || !killed || !killed->Is(ElementKind::Enemy | ElementKind::Statue | ElementKind::Egg))
        return;
    using Manager = AchievementManager;
    // Each kill advances all three achievements, so none of them depends on another being reached
    // first.
    for (const AchievementId* id : {&Manager::AID_KILL_100, &Manager::AID_KILL_500, &Manager::AID_KILL_1000})
        achievements->Achieved(*id, Manager::progressive);
}

/// One blow kills all who share their hitpoints.
void LevelStatistics::HitpointsDepleted(const HitpointsDepletedEventArgs& depletion) {
    if (depletion.deathLocked) return;
    CountKill(depletion.container.Element());
    for (const Ref<CellElement>& member : depletion.container.GroupElements())
        CountKill(member.Get());
}

static void CountKiller(const ElementAttack& attack) {
    auto* achievements = Battleground::Achievements();
    // The origin counts here, not the attacker. AttackTaken only calls this for an enemy that has
    // died, so an enemy as the origin means a kill among monsters.
    if (!achievements || !attack.origin) return;
    if (attack.origin->Is(ElementKind::Enemy))
        achievements->Achieved(AchievementManager::AID_TEAMKILL_100, AchievementManager::progressive);
    if (attack.origin->Is(ElementKind::Lava))
        achievements->Achieved(AchievementManager::AID_PUSH_20_LAVA, AchievementManager::progressive);
}

void LevelStatistics::AttackTaken(const ElementAttack& attack, DamageResult result) {
    if (!attack.target || !attack.target->Is(ElementKind::Enemy)) return;
    if (HasDied(result)) CountKiller(attack);
    // A dead minion still counts in CountKiller, but doesn't spoil a victory without kills.
    if (HasDied(result) && !attack.target->Is(ElementKind::Minion)) enemyKilledThisLevel = true;
    const bool isHitByCube = attack.attacker && attack.attacker->Is(ElementKind::SpikeCube);
    // If a cube hits three monsters in one turn, only the first finds the mark unset, and the
    // count rises by 1. Other attacks don't reach the exchange and leave the mark alone.
    if (isHitByCube && !std::exchange(wasCubeHitThisTurn, true)) ++enemyHitByPushedBlockThisLevel;
}

void LevelStatistics::PhaseChanged(Phase, Phase to) {
    if (to == Phase::PlayerPlanification) wasCubeHitThisTurn = false;
}

void LevelStatistics::LevelWon() {
    const BattleLevel* level = Battleground::Current().Level();
    if (enemyKilledThisLevel || !level || !level->chapter) return;
    // Levels with this word in their name are left out, as is the whole tutorial.
    const bool isOnTheWay = level->Name().find("Loading") != std::string::npos;
    if (level->chapter->identifier == GameSave::Tutorial || isOnTheWay) return;
    if (auto* achievements = Battleground::Achievements())
        achievements->Achieved(AchievementManager::AID_LEVEL_NO_KILL, AchievementManager::unique);
}

}  // namespace quib
