#pragma once

#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/grid/attacks/DamageType.h"

namespace quib {

struct ElementAttack;
struct HitpointsDepletedEventArgs;

/// Reached by a number of deaths that meet its conditions: who died, by whom, and by which damage.
class ObjectiveKillsElements : public ObjectiveElement {
public:
    int TotalTriggers() const override { return targetKills; }
    int ClearedTriggers() const override { return currentKills; }
    void ReportNeeds(LevelNeeds& needs) const override;

    int targetKills = 0;
    std::vector<Ref<Tracked>> limitToAttackers;  // templates; empty: anybody
    std::vector<Ref<Tracked>> limitToTargets;
    DamageType limitToDamageType = DamageType::Regular;  // all of these kinds
    bool limitToPlayerKills = false;
    bool limitToEnemyKills = false;
    bool resetEachTurn = false;  // all in one turn

protected:
    void OnAddedToGrid() override;

private:
    void OnPhaseChanged(Phase from, Phase to);
    void OnAnyHitpointsDepleted(const HitpointsDepletedEventArgs& depletion);
    bool CountKill(const ElementAttack& attack, const Tracked* attackerTemplate) const;

    int currentKills = 0;

    BOOST_DESCRIBE_CLASS(ObjectiveKillsElements, (ObjectiveElement),
                         (targetKills, limitToAttackers, limitToTargets, limitToDamageType,
                          limitToPlayerKills, limitToEnemyKills, resetEachTurn),
                         (), ())
};

}  // namespace quib
