/*
 * Counts deaths that pass its filters and reaches the objective at targetKills. Each death
 * reported by DeathLock goes through CountKill, which checks killer, damage type and templates.
 * With resetEachTurn the count starts again when the player's resolution phase ends, unless the
 * objective is already reached.
 */
#include "battle/elements/objectives/ObjectiveKillsElements.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/HitpointsContainer.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ObjectiveKillsElements)

void ObjectiveKillsElements::OnAddedToGrid() {
    ObjectiveElement::OnAddedToGrid();
    WhileOnGrid(Battle().OnPhaseChanged, &ObjectiveKillsElements::OnPhaseChanged);
    WhileOnGrid(DeathLock::Current().OnAnyHitpointsDepleted, &ObjectiveKillsElements::OnAnyHitpointsDepleted);
}

void ObjectiveKillsElements::OnPhaseChanged(Phase from, Phase) {
    if (from != Phase::PlayerResolution || !resetEachTurn || HasAny(State(), ObjectiveState::Reached)) return;
    currentKills = 0;
    TriggerOnStateChanged();
}

void ObjectiveKillsElements::OnAnyHitpointsDepleted(const HitpointsDepletedEventArgs& depletion) {
    if (depletion.deathLocked || !CountKill(depletion.attack, depletion.attackerTemplate)) return;
    ++currentKills;
    TriggerOnStateChanged();
    const ElementAttack& attack = depletion.attack;
    if (currentKills >= targetKills)
        ReachedObjective(ElementToTriggerCoords((attack.attacker ? attack.attacker : attack.origin).Get()));
}

// An empty list accepts everything, even a missing template, while a filled list refuses a missing
// one. The cast is there only to build a Ref for the comparison.
static bool Matches(const Tracked* templateOrGroup, const std::vector<Ref<Tracked>>& wanted) {
    return wanted.empty() ||
           (templateOrGroup &&
            std::ranges::find(wanted, Ref<Tracked>(const_cast<Tracked*>(templateOrGroup))) != wanted.end());
}

bool ObjectiveKillsElements::CountKill(const ElementAttack& attack, const Tracked* attackerTemplate) const {
    // If an attack has both an attacker and an origin, the player limit looks at the attacker and
    // the enemy limit at the origin. If one is missing, the other stands in for both.
    const Ref<CellElement> hand = attack.attacker ? attack.attacker : attack.origin;
    const Ref<CellElement> source = attack.origin ? attack.origin : attack.attacker;
    if (limitToPlayerKills && !(hand && hand->Is(ElementKind::Player))) return false;
    if (limitToEnemyKills && !(source && Battleground::ElementCountsAsEnemy(*source, false, true, true)))
        return false;
    // All wanted bits must be present and extra ones don't matter: a limit with bits 6 accepts 7
    // (7 & 6 = 6) but refuses 4 (4 & 6 = 4).
    return (attack.damageType & limitToDamageType) == limitToDamageType &&
           Matches(attackerTemplate, limitToAttackers) &&
           Matches(attack.target ? attack.target->TemplateOrGroup().Get() : nullptr, limitToTargets);
}

void ObjectiveKillsElements::ReportNeeds(LevelNeeds& needs) const {
    needs.Require(targetKills > 0, "it wants no deaths");
}

}  // namespace quib
