/*
 * Joins linked exits into a group that lets the heroes leave the level. Members send who stands on
 * them along their links to the leader, which keeps the group's reach, its designated exits and
 * its state; changes of state travel back through OnGroupStateChanged. The exits are gathered at
 * LevelStart, and a TriggerSignal to the leader wakes the group. After the player's resolution and
 * after the hazards, the leader checks the ways anew, talks to the player if needed, lets the
 * heroes run and reports that the exit is reached.
 */
#include "battle/elements/exits/DestinationElement.h"

#include <algorithm>

#include "battle/elements/exits/ExitRun.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/LevelStatistics.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "core/routines/Waiter.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/UnlockableItem.h"
#include "game/flow/DialoguePlayer.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(DestinationElement)

using ReachedBy = DestinationElement::ReachedBy;

// Compares by address. Anyone but the two heroes gives None, which leaves a set of flags as it
// was, whether added or removed.
static ReachedBy FlagForPlayer(const CellElement& hero) {
    const Battleground* battle = Battleground::Main();  // may be gone before its level
    return !battle                           ? ReachedBy::None
           : &hero == battle->QuibPlayer()   ? ReachedBy::Quib
           : &hero == battle->ZendriPlayer() ? ReachedBy::Zendri
                                             : ReachedBy::None;
}

ElementKind DestinationElement::Kinds() const {
    return IsDestinationActive() ? ElementKind::Destination : ElementKind::None;
}

GridTraversal::Cost DestinationElement::CalculateTraversingCostInternal(CellElement& traverser, bool) {
    // Whether the group is active makes no difference here: the cell is impassable to all other
    // kinds at any time.
    const bool mayEnter =
        traverser.Is(ElementKind::Player | ElementKind::PlayerGhost | ElementKind::SpikeCube);
    return mayEnter ? GridTraversal::DefaultCost : GridTraversal::ImpassableCost;
}

// The group.

void DestinationElement::OnRecipientConnected(ISignalRecipient<DestinationSignal>& recipient,
                                              bool connected) {
    auto* next = dynamic_cast<DestinationElement*>(&recipient);
    if (!next) return;
    connectedToCount += connected ? 1 : -1;
    // State runs against the direction of the signals: each exit listens to the one it sends to.
    // GroupStateChanged raises the exit's own event in turn, so a change at the leader gets
    // through a chain of several exits.
    if (connected)
        next->OnGroupStateChanged.Subscribe(this, &DestinationElement::GroupStateChanged);
    else
        next->OnGroupStateChanged.Unsubscribe(this, &DestinationElement::GroupStateChanged);
}

void DestinationElement::OnSenderConnected(ISignalSender<DestinationSignal>& sender, bool connected) {
    if (dynamic_cast<DestinationElement*>(&sender)) connectedFromCount += connected ? 1 : -1;
}

void DestinationElement::OnEnabled() {
    CellElement::OnEnabled();
    if (editorVisuals) editorVisuals->DestroyNow();
}

void DestinationElement::OnAddedToCell() {
    CellElement::OnAddedToCell();
    WhileInCell(Battle().OnPhaseChanged, &DestinationElement::PhaseChanged);
    WhileInCell(&Cell::OnElementAdded, &DestinationElement::ElementAdded);
    WhileInCell(&Cell::OnElementRemoved, &DestinationElement::ElementRemoved);
    // Called directly, because UpdateGroupState refuses members and ignores a state that hasn't
    // changed, while the visuals have to be set in any case.
    GroupStateChanged(GroupState::Inactive);
}

void DestinationElement::OnWillRemoveFromCell() {
    CellElement::OnWillRemoveFromCell();
    if (Battleground* battle = Battleground::Main()) battle->levelEnder.Unregister(*this);
    // Reports the heroes on this cell as gone, or the leader would go on counting them.
    UpdateReachedBy(ReachedBy::None);
    ShowArrow(false);
}

void DestinationElement::PhaseChanged(Phase from, Phase to) {
    if (to == Phase::LevelStart && IsDesignated()) {
        if (groupArrowElement) {
            arrowInstance = &CurrentGrid()->InstantiateElement(*groupArrowElement, MainCell()->coords);
            arrowInstance->Owner().SetActive(false);
        }
        // The leader passes no signals on, so it enters itself. The other designated exits
        // announce themselves along the links, also through members that aren't designated.
        if (IsGroupLeader()) {
            groupDesignated.push_back(this);
        } else {
            DestinationSignal signal{{.sender = this}};
            signal.designationSignal = true;
            Signals::SendSignal(*this, signal);
        }
    }
    if (!IsGroupLeader()) return;
    if (to == Phase::LevelStart) {
        // Only the leader subscribes, so a group acts once for each of these events, however many
        // exits it has.
        WhileInCell(Battle().OnAfterPlayerResolution, &DestinationElement::OnAfterResolutionOrHazards);
        WhileInCell(Battle().OnAfterHazards, &DestinationElement::OnAfterResolutionOrHazards);
        WhileInCell(Battle().OnBeforeLevelEnd, &DestinationElement::BeforeLevelEnd);
    }
    // An inactive group is left alone here; it takes a trigger to wake it.
    if (groupState != GroupState::Inactive &&
        (from == Phase::PlayerResolution || to == Phase::PlayerPlanification))
        UpdateGroupState(CheckGroupAccessible());
}

void DestinationElement::ElementAdded(Cell&, CellElement& element) {
    if (element.Is(ElementKind::Player)) UpdateReachedBy(reachedBy | FlagForPlayer(element));
}

void DestinationElement::ElementRemoved(Cell&, CellElement& element) {
    if (element.Is(ElementKind::Player)) UpdateReachedBy(reachedBy & ~FlagForPlayer(element));
}

// Sends only the difference. If Quib stands here and Zendri joins him, reachRemoved is None and
// reachAdded is Zendri.
void DestinationElement::UpdateReachedBy(ReachedBy reach) {
    const ReachedBy old = std::exchange(reachedBy, reach);
    if (old == reach) return;
    DestinationSignal signal{{.sender = this}};
    signal.reachRemoved = old & ~reach;
    signal.reachAdded = reach & ~old;
    if (IsGroupLeader())
        Receive(signal);
    else
        Signals::SendSignal(*this, signal);
}

// The leader gathers what the members send; a member hands the same signal on. Its sender stays
// the exit where it began, which is how the leader learns whom to add to groupDesignated.
void DestinationElement::Receive(DestinationSignal& signal) {
    if (signal.designationSignal) {
        if (auto* member = dynamic_cast<DestinationElement*>(signal.sender.Get()); member && IsGroupLeader())
            groupDesignated.push_back(member);
    } else {
        groupReachedBy = signal.reachAdded | (groupReachedBy & ~signal.reachRemoved);
        // Once nobody is at the exits, the next arrival may bring the explanation again.
        if (groupReachedBy == ReachedBy::None) hasShownBlockedDialog = false;
    }
    if (!IsGroupLeader()) Signals::SendSignal(*this, signal);
}

void DestinationElement::Receive(TriggerSignal& signal) {
    if (!Check(IsGroupLeader(), "DestinationElement: Only group leader elements can receive trigger signals"))
        return;
    // A stateless signal toggles the group. Any other sets it: true wakes an inactive group, false
    // puts it to sleep, and a repeated value changes nothing.
    if (groupState != GroupState::Inactive) {
        if (signal.stateless || !signal.value) UpdateGroupState(GroupState::Inactive);
    } else if (signal.stateless || signal.value) {
        UpdateGroupState(CheckGroupAccessible());
    }
}

// Counts the heroes who have a way to at least one designated exit. With one able out of two, the
// result is OneBlocked if all players are required, otherwise Active; with none it is AllBlocked.
DestinationElement::GroupState DestinationElement::CheckGroupAccessible() const {
    size_t able = 0;
    const auto& heroes = Battleground::Current().heroes.All();
    for (const Ref<PlayerElement>& hero : heroes)
        able += hero && std::ranges::any_of(groupDesignated, [&](const Ref<CellElement>& one) {
                    return !PathToExit(*hero, one.Get()).empty();
                });
    if (able == 0) return GroupState::AllBlocked;
    return requireAllPlayers && able < heroes.size() ? GroupState::OneBlocked : GroupState::Active;
}

void DestinationElement::UpdateGroupState(GroupState state) {
    if (Check(IsGroupLeader(), "DestinationElement: Only group leader elements can change state") &&
        state != groupState)
        GroupStateChanged(state);
}

void DestinationElement::ShowArrow(bool isShown) {
    // Both tests make repeated calls harmless: an arrow off the grid isn't hidden again, nor is
    // one on the grid added twice.
    if (!arrowInstance || !(isShown || arrowInstance->MainCell())) return;
    if (isShown && arrowInstance->MainCell()) return;
    arrowInstance->Owner().SetActive(isShown);  // off the grid while it is switched off
    if (isShown) MainCell()->AddElement(*arrowInstance);
}

// Runs on every exit of the group: on the leader through UpdateGroupState, on the members through
// the event at the end.
void DestinationElement::GroupStateChanged(GroupState state) {
    groupState = state;
    const bool isOn = state == GroupState::Active || state == GroupState::OneBlocked;
    if (inactiveVisuals) inactiveVisuals->SetActive(state == GroupState::Inactive);
    if (activeVisuals) activeVisuals->SetActive(isOn);
    if (blockedVisuals) blockedVisuals->SetActive(state == GroupState::AllBlocked);
    ShowArrow(state != GroupState::Inactive);
    LevelEnder& ender = Battleground::Current().levelEnder;
    if (state == GroupState::Inactive) {
        // Forgets the dialogues and the player's answer, so a group that wakes again starts
        // afresh.
        hasShownBlockedDialog = hasShownNoEnemiesLeftDialog = playerWantsToWait = false;
        ender.Unregister(*this);
    } else if (state != GroupState::Active && playerWantsToWait) {
        // The wish to wait itself is kept. When the group is Active again and nothing is left,
        // AskWhetherToWait registers the exit without a new question.
        ender.Unregister(*this);
    }
    OnGroupStateChanged(state);
}

// The heroes arrive.

void DestinationElement::EndLevel() {
    // Taken back before the movement ends, or ShouldRun would still hold the heroes back.
    playerWantsToWait = false;
    Battleground::Current().EndPlayerMovement(true);
}

void DestinationElement::SendReached() {
    TriggerSignal signal{{.sender = this}, true};
    Signals::SendSignal(*this, signal);
}

// Judged by the save, not by the chest on the field: it counts as closed until its item is
// collected. Without a level, a chest item or a save there is nothing to ask about.
static bool IsChestClosed() {
    const BattleLevel* level = Battleground::Current().Level();
    const GameSave* save = SaveKeeper::Current().Save();
    return level && level->chestItem && save && !save->IsItemCollected(level->chestItem->identifier);
}

Routine DestinationElement::OnAfterResolutionOrHazards() {
    if (groupState == GroupState::Inactive) co_return;
    UpdateGroupState(CheckGroupAccessible());  // the last blows may have cleared a way, or blocked it
    if (BlockedHero()) co_await ExplainWhoIsBlocked();
    // Comes before ShouldRun, which depends on the player's answer.
    if (IsNothingLeft()) co_await AskWhetherToWait();
    if (ShouldRun()) {
        // Has to be measured before the run, which changes the distance.
        NoteDistance();
        // Kept in running so that BeforeLevelEnd can wait for the same run.
        Start(RunToDestination(), running);
        co_await RoutineHandle(running);
        co_return SendReached();
    }
    const auto& heroes = Battleground::Current().heroes.All();
    auto hasReached = [&](const Ref<PlayerElement>& hero) {
        return hero && HasAny(groupReachedBy, FlagForPlayer(*hero));
    };
    // Without a run, for example when both heroes walked here themselves, the group's reach
    // decides.
    if (requireAllPlayers ? std::ranges::all_of(heroes, hasReached) : std::ranges::any_of(heroes, hasReached))
        SendReached();
}

bool DestinationElement::ShouldOtherFollow() const {
    // Exactly one of them: with both there, the flags equal neither value and nobody has to
    // follow.
    const bool isOneThere = groupReachedBy == ReachedBy::Quib || groupReachedBy == ReachedBy::Zendri;
    return isOneThere && runToDestination != AutomaticMode::None &&
           Battleground::Current().heroes.All().size() > 1;
}

// The hero who is not at the exit yet and has no way to it, while the other one is there. Null in
// all other cases.
PlayerElement* DestinationElement::BlockedHero() const {
    if (groupState != GroupState::OneBlocked || !IsGroupLeader() || !ShouldOtherFollow()) return nullptr;
    const Battleground& battle = Battleground::Current();
    return groupReachedBy == ReachedBy::Zendri ? battle.QuibPlayer() : battle.ZendriPlayer();
}

bool DestinationElement::IsNothingLeft() const {
    return groupState == GroupState::Active && groupReachedBy == ReachedBy::None &&
           runToDestination == AutomaticMode::WithNoEnemiesLeft &&
           !Battleground::Current().AnyEnemiesLeft(true, false);
}

// The wish to wait holds back only the run that starts with nobody at the exits. Once one hero has
// stepped on one, the other follows all the same.
bool DestinationElement::ShouldRun() const {
    return groupState == GroupState::Active &&
           (ShouldOtherFollow() || (IsNothingLeft() && !playerWantsToWait));
}

void DestinationElement::NoteDistance() const {
    const Battleground& battle = Battleground::Current();
    LevelStatistics* statistics = battle.Statistics();
    // With nobody there, the earlier value stays.
    if (!statistics || groupReachedBy == ReachedBy::None) return;
    // Only Zendri being there alone gives a distance; if Quib came first, it is 0.
    statistics->distanceBetweenPlayersWhenZendriReached =
        groupReachedBy == ReachedBy::Zendri
            ? GridTraversal::ManhattanDistance(*battle.QuibPlayer(), *battle.ZendriPlayer())
            : 0;
}

/// The heroes could leave, but the chest is still closed. The rehearsal that predicts the turn can't know the
/// player's answer, so it shows what he risks if he waits.
Routine DestinationElement::AskWhetherToWait() {
    // The exchange stands last, so the question counts as asked only if the other conditions let
    // it be shown.
    if (IsChestClosed() && noEnemiesLeft.IsSet() && !std::exchange(hasShownNoEnemiesLeftDialog, true)) {
        if (auto* camera = CameraMovementManagerXZ::Instance())
            camera->MoveToPlayers({.zoom = camera->zoomSizeMax});
        co_await AwaitIfAny(PlayDialogue(noEnemiesLeft, DialoguePlayer::Skip::Allowed));
        const DialoguePlayer* dialogues = DialoguePlayer::Main();
        playerWantsToWait =
            World::Current().IsRehearsal() || (dialogues && dialogues->DialogReturnValue() == false);
    }
    // Outside the question, so a wish from an earlier turn registers the exit again.
    if (playerWantsToWait) Battleground::Current().levelEnder.Register(*this);
}

Routine DestinationElement::ExplainWhoIsBlocked() {
    const Ref<PlayerElement> blocked = BlockedHero();
    // The dialogue comes once until the flag is reset, but the blocked hero is selected each time.
    if (!std::exchange(hasShownBlockedDialog, true))
        co_await AwaitIfAny(PlayDialogue(otherPlayerBlocked, DialoguePlayer::Skip::Allowed));
    BattleCommander* commander = Battleground::Current().Commander();
    if (blocked && commander) commander->SelectNext(*blocked);
}

/// Nothing can hurt them on a way that the player neither chose nor can change.
Routine DestinationElement::RunToDestination() {
    if (waitBeforeRun > 0) co_await Wait::ForSeconds(waitBeforeRun);
    if (auto* camera = CameraMovementManagerXZ::Instance(); camera && !groupDesignated.empty())
        camera->MoveToElements(groupDesignated, *this, {.zoom = camera->defaultPlayerZoom});
    std::vector<RoutineHandle> runs;
    std::vector<Ref<HitpointsModule>> unharmed;
    for (const ExitRun& run : PlanExitRuns(groupDesignated)) {
        // A path of fewer than two cells has no step to take.
        if (!run.hero || run.path.size() < 2) continue;
        HitpointsModule* life = run.hero->Hitpoints();
        // Remembers only those that were enabled, so that one switched off before the run stays
        // off after it.
        if (life && life->IsEnabled()) unharmed.push_back(life);
        runs.push_back(
            run.hero->Start(run.hero->MoveAlongPath(run.path, run.hero->moveSpeed * runSpeedFactor, true)));
    }
    for (const Ref<HitpointsModule>& life : unharmed)
        life->SetEnabled(false);
    // All runs have been started by now, so the heroes walk together and this waits for the
    // slowest.
    for (const RoutineHandle& run : runs)
        co_await run;
    // Tested again, as a hero may be gone by the end of the run.
    for (const Ref<HitpointsModule>& life : unharmed)
        if (life) life->SetEnabled(true);
}

/// Something else may end the level while they run.
Routine DestinationElement::BeforeLevelEnd() {
    co_await RoutineHandle(running);
}

void DestinationElement::ReportNeeds(LevelNeeds& needs) const {
    // Members take their state from the leader and refuse triggers, so only the leader needs
    // something that sends one.
    if (IsGroupLeader()) needs.Sender<TriggerSignal>(*this);
}

}  // namespace quib
