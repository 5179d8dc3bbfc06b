#pragma once

#include "battle/elements/props/DoorElement.h"
#include "battle/grid/elements/DestructibleElement.h"
#include "battle/grid/modules/AnimationEffect.h"

namespace quib {

class PlannedMove;

/// Hits all cells of its pattern as soon as somebody enters one of its trigger cells, in any phase and by any
/// means. Walks wait until the strike is over. Those who arrive together cause one strike, and each of them
/// causes another one only after leaving and coming back.
class TrapElement : public DestructibleElement, public ISignalRecipient<TriggerSignal>, public IHasNeeds {
public:
    /// Kills by a trap with "Lava_Trap" in its name count for an achievement.
    ElementKind Kinds() const override;

    bool ShouldTriggerFor(const CellElement& element) const;
    Routine Trigger();
    void Receive(TriggerSignal& signal) override;
    void ReportNeeds(LevelNeeds& needs) const override;

    /// While this door is open, the trap is off. Anybody there when the door closes is hit, instead of being
    /// kicked out.
    DoorElement* LinkedDoor() const { return linkedDoor.Get(); }
    void SetLinkedDoor(DoorElement* value);

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

    // Relative to its own cell.
    std::vector<glm::ivec2> triggerPattern;  // empty: the same as `attackPattern`
    std::vector<glm::ivec2> attackPattern;

    bool triggerPlayers = false, triggerEnemies = false;
    bool triggerInvisible = false;  // also by invisible visitors
    int damage = 0;
    DamageType damageType = DamageType::Regular;
    float attackeeWaitTime = 1;  // seconds to wait after the strike, before anybody walks on
    bool enemyAttackIsFriendly = true;
    int friendlyFireLight = 5;
    float enemyPathfindingMultiplier = 4;  // the higher, the longer the detours that monsters make
    bool disableWhenDoorOpen = false;      // looks for a door in its own cell
    AnimationEffect triggerEffect;

protected:
    void OnAddedToCell() override;
    void OnWillRemoveFromCell() override;

private:
    struct Visitor {
        Ref<CellElement> element;
        bool wasHit = false;  // since he came
    };

    PooledList<Cell*> CellsOf(const std::vector<glm::ivec2>& pattern) const;
    bool IsTriggerCell(const Cell& cell) const;
    bool IsInTriggerCell(const Ref<CellElement>& element) const;

    void PhaseChanged(Phase from, Phase to);
    void ElementAdded(Cell& cell, CellElement& element);
    void ElementRemoved(Cell& cell, CellElement& element);
    Routine AfterElementAdded(Ref<Cell> cell, Ref<CellElement> element);
    void Note(CellElement& element);
    void TriggerSoon();
    Routine TriggerForNewVisitors();
    Routine WaitForTrigger();

    void FollowPlans(bool value);
    void PlanChanged(PlannedMove&);
    void MarkAttack();
    void DoorOpenChanged(DoorElement& door, bool isOpen);

    std::vector<Visitor> visitors;  // in the order in which they came
    RoutineHandle gathering;        // waits for others who come in the same frame
    RoutineHandle triggering;
    bool isOnPlannedPath = false;  // so it marks what it will hit
    Ref<DoorElement> linkedDoor;

    BOOST_DESCRIBE_CLASS(TrapElement, (DestructibleElement),
                         (triggerPattern, attackPattern, triggerPlayers, triggerEnemies, triggerInvisible,
                          damage, damageType, attackeeWaitTime, enemyAttackIsFriendly, friendlyFireLight,
                          enemyPathfindingMultiplier, disableWhenDoorOpen, triggerEffect),
                         (), ())
};

}  // namespace quib
