#pragma once

#include "battle/flow/display/LevelEnder.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

class PlayerElement;
enum class Phase;

/// An exit. Linked exits form a group, led by the last one of the chain. A trigger switches it on, mostly
/// that of an active objective, and it sends one back when the heroes have reached it.
class DestinationElement : public CellElement,
                           public IEndLevel,
                           public ISignalSender<TriggerSignal>,
                           public ISignalRecipient<TriggerSignal>,
                           public ISignalSender<DestinationSignal>,
                           public ISignalRecipient<DestinationSignal>,
                           public IHasNeeds {
public:
    using ReachedBy = DestinationSignal::ReachedBy;
    enum class GroupState {
        Inactive = 0,
        Active = 1,
        AllBlocked = 2,  // no hero can get there
        OneBlocked = 3,  // not all heroes who have to
    };
    /// When the heroes run there automatically.
    enum class AutomaticMode { None = 0, WithOnePlayerReached = 1, WithNoEnemiesLeft = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(AutomaticMode, None, WithOnePlayerReached, WithNoEnemiesLeft)

    ElementKind Kinds() const override;
    bool IsGroupLeader() const { return connectedToCount == 0; }
    /// Whether heroes can end up here. The first exits of a chain only count as reached.
    bool IsDesignated() const { return IsGroupLeader() || connectedFromCount > 0; }
    /// Heroes who end their path at an active exit don't attack.
    bool IsDestinationActive() const { return groupState == GroupState::Active; }
    Multicast<GroupState> OnGroupStateChanged;
    /// The hero who can't follow the one who has arrived. Null if there is none; only the leader knows.
    PlayerElement* BlockedHero() const;

    /// The player doesn't want to wait any longer.
    void EndLevel() override;

    void Receive(TriggerSignal& signal) override;
    void Receive(DestinationSignal& signal) override;
    void OnRecipientConnected(ISignalRecipient<DestinationSignal>& recipient, bool connected) override;
    void OnSenderConnected(ISignalSender<DestinationSignal>& sender, bool connected) override;
    using ISignalSender<TriggerSignal>::OnRecipientConnected;
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    Blocking BlockingForElement(CellElement&, DamageType) override { return Blocking::None; }

    bool requireAllPlayers = false;
    AutomaticMode runToDestination = AutomaticMode::None;
    float waitBeforeRun = 0;
    float runSpeedFactor = 1;
    DialogueReference otherPlayerBlocked;
    /// Once no monster is left, while the chest is still closed. The player may answer that he wants to wait.
    DialogueReference noEnemiesLeft;
    Ref<Object> inactiveVisuals, activeVisuals, blockedVisuals;
    Ref<CellElement> groupArrowElement;  // template of the arrow that points at the exit
    Ref<Object> editorVisuals;           // shows level designers where it is; removed in the game

protected:
    void OnEnabled() override;
    void OnAddedToCell() override;
    void OnWillRemoveFromCell() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void ElementAdded(Cell& cell, CellElement& element);
    void ElementRemoved(Cell& cell, CellElement& element);
    void UpdateReachedBy(ReachedBy reach);
    GroupState CheckGroupAccessible() const;
    void UpdateGroupState(GroupState state);
    void GroupStateChanged(GroupState state);
    void ShowArrow(bool isShown);

    Routine OnAfterResolutionOrHazards();
    /// Whether one hero is there and the other would follow him.
    bool ShouldOtherFollow() const;
    /// Whether nobody is there yet, and nothing is left to do.
    bool IsNothingLeft() const;
    bool ShouldRun() const;
    void NoteDistance() const;
    Routine AskWhetherToWait();
    Routine ExplainWhoIsBlocked();
    Routine RunToDestination();
    Routine BeforeLevelEnd();
    void SendReached();

    ReachedBy reachedBy = ReachedBy::None;       // who stands on this one
    ReachedBy groupReachedBy = ReachedBy::None;  // who stands in the group; complete only in the leader
    GroupState groupState = GroupState::Inactive;
    std::vector<Ref<CellElement>> groupDesignated;  // only in the leader
    Ref<CellElement> arrowInstance;
    int connectedToCount = 0, connectedFromCount = 0;
    bool hasShownBlockedDialog = false, hasShownNoEnemiesLeftDialog = false;
    bool playerWantsToWait = false;
    RoutineHandle running;  // both heroes to the exits

    BOOST_DESCRIBE_CLASS(DestinationElement, (CellElement),
                         (requireAllPlayers, runToDestination, waitBeforeRun, runSpeedFactor,
                          otherPlayerBlocked, noEnemiesLeft, inactiveVisuals, activeVisuals, blockedVisuals,
                          groupArrowElement, editorVisuals),
                         (), ())
};

}  // namespace quib
