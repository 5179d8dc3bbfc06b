/*
 * Runs one objective from its activation to its entry in the saved game. Signals from linked
 * senders go through Receive to Report, which calls ReachedObjective once nobody is missing. The
 * state changes at once, while camera and dialogue follow in queued routines, so the state can be
 * ahead of what the player sees. ObjectiveGraph activates it through UpdateFromAncestors, and
 * AnnounceReached calls the graph again after the announcement. Phase changes start the first
 * objectives, release held activations and look for senders that vanished.
 */
#include "battle/elements/objectives/ObjectiveElement.h"

#include <algorithm>

#include "battle/elements/CurrentControls.h"
#include "battle/elements/UntilHeroReleased.h"
#include "battle/elements/objectives/ObjectiveGraph.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/locales/Locales.h"
#include "game/achievements/AchievementManager.h"
#include "game/analytics/QuibAnalytics.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/DialoguePlayer.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(ObjectiveElement)

void ObjectiveElement::OnEnabled() {
    DummyElement::OnEnabled();
    WhileEnabled(Battle().OnPhaseChanged, &ObjectiveElement::PhaseChanged);
    // The last blow may reach it, or the consequences of that blow.
    WhileEnabled(Battle().OnVictoryClaimed, &ObjectiveElement::Save);
    // Save can run twice for one victory. The second run does no harm, as it reports to the
    // analytics only what isn't in the saved game yet.
    WhileEnabled(Battle().OnVictory, &ObjectiveElement::Save);
}

std::string ObjectiveElement::Description() const {
    const int all = TotalTriggers();
    // The counts are virtual, so they are limited here: with 5 cleared of 3, the text gets 3
    // cleared and 0 remaining.
    const std::string total = std::to_string(all),
                      cleared = std::to_string(std::min(ClearedTriggers(), all)),  // may be more
        remaining = std::to_string(std::max(RemainingTriggers(), 0));
    return World::Current().Part<Locales>().Text(
        "BattleObjectives", description, {{"total", total}, {"cleared", cleared}, {"remaining", remaining}});
}

int ObjectiveElement::ClearedTriggers() const {
    // A sender that was disconnected counts as cleared, in line with IsMissing. With one switch
    // on, one off and one disconnected, 2 of 3 are cleared.
    auto isCleared = [](const Reporter& one) { return !one.connected || one.value; };
    return int(std::ranges::count_if(triggers, isCleared) + std::ranges::count_if(deaths, isCleared));
}

glm::ivec2 ObjectiveElement::ElementToTriggerCoords(CellElement* element) {
    if (!element) return {0, 0};
    // A moving element is found by its ghost or own cell first. If it has neither, the cells below
    // are tried like for everything else, ending with the one it died on.
    if (auto* moving = dynamic_cast<MovingElement*>(element); moving && moving->GhostOrOwnCell())
        return moving->GhostOrOwnCell()->coords;
    const Cell* cell = element->MainCell() ? element->MainCell() : element->DeathCell();
    return cell ? cell->coords : glm::ivec2(0);
}

// Reports.

void ObjectiveElement::OnSenderConnected(ISignalSender<ObjectiveSignal>&, bool connected) {
    // At the start of the level, 0 marks an objective that follows no other and has to begin by
    // itself.
    objectiveSenders += connected ? 1 : -1;
}

void ObjectiveElement::OnSenderConnected(ISignalSender<TriggerSignal>& sender, bool connected) {
    Connect(triggers, dynamic_cast<Tracked*>(&sender), connected);
}

void ObjectiveElement::OnSenderConnected(ISignalSender<DeathSignal>& sender, bool connected) {
    Connect(deaths, dynamic_cast<Tracked*>(&sender), connected);
}

void ObjectiveElement::Connect(std::vector<Reporter>& reporters, Tracked* sender, bool connected) {
    // When one report is enough, nobody is listed, so both lists stay empty and the totals are 0.
    if (!allConnectedTriggers) return;
    auto known = std::ranges::find(reporters, Ref<Tracked>(sender), &Reporter::sender);
    // A sender keeps its entry when it is disconnected. If it connects again, the entry and its
    // last value are used again instead of a second one.
    if (known == reporters.end()) known = reporters.insert(known, {.sender = sender});
    known->connected = connected;
}

void ObjectiveElement::OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient, bool connected) {
    if (!connected) return;
    // Whoever connects late learns the present value. It is marked as initial, since nothing has
    // just happened, and an objective that receives it doesn't count it.
    TriggerSignal signal{{.sender = this, .directSender = this}, activeSignalsSent};
    signal.initial = true;
    recipient.Receive(signal);
}

void ObjectiveElement::Receive(TriggerSignal& signal) {
    if (signal.initial || !MayReport()) return;
    if (allConnectedTriggers) return Report(triggers, signal, signal.value, "TriggerSignal");
    // Switching off is no achievement, so false is ignored when one report is enough.
    if (signal.value) ReachedObjective(ElementToTriggerCoords(signal.sender.Get()));
}

void ObjectiveElement::Receive(DeathSignal& signal) {
    if (!MayReport()) return;
    if (allConnectedTriggers) return Report(deaths, signal, true, "DeathSignal");
    ReachedObjective(ElementToTriggerCoords(signal.sender.Get()));
}

static bool IsMissing(const auto& reporter) {
    return reporter.connected && !reporter.value;
}

bool ObjectiveElement::IsAnyMissing() const {
    auto isMissing = [](const Reporter& one) { return IsMissing(one); };
    return std::ranges::any_of(triggers, isMissing) || std::ranges::any_of(deaths, isMissing);
}

void ObjectiveElement::Report(std::vector<Reporter>& reporters, const GridSignal& signal, bool value,
                              const char* kind) {
    // The direct sender is the one linked to this objective and identifies the entry. The original
    // sender may be another element further back, and is used below for the place the camera
    // shows.
    auto known = std::ranges::find_if(reporters, [&](const Reporter& one) {
        return one.connected && one.sender.Id() == signal.directSender.Id();
    });
    if (known == reporters.end())
        return LogWarning("ObjectiveElement Receive {0}: Sender not connected", kind);
    // A repeated value changes nothing. With two switches, on and on again from the first leaves
    // one missing; on from the second reaches the objective.
    if (std::exchange(known->value, value) == value) return;
    TriggerOnStateChanged();
    if (!IsAnyMissing()) ReachedObjective(ElementToTriggerCoords(signal.sender.Get()));
}

bool ObjectiveElement::StopWaitingForVanished() {
    bool isAnyGone = false, isAnyMissing = false;
    for (std::vector<Reporter>* reporters : {&triggers, &deaths})
        for (Reporter& one : *reporters) {
            if (!IsMissing(one)) continue;
            // A sender whose reference is empty was removed without reporting. Disconnecting it
            // makes it count as cleared from now on.
            one.connected = bool(one.sender);
            (one.sender ? isAnyMissing : isAnyGone) = true;
        }
    if (isAnyGone) TriggerOnStateChanged();
    // True only if this very call found somebody gone and nobody is left. If two of three have
    // vanished and the third is alive, it is false; once the third vanishes too, a later call
    // returns true.
    return isAnyGone && !isAnyMissing;
}

void ObjectiveElement::SendTriggers(bool value) {
    // Stored before sending, so that recipients connected from now on get the same value.
    activeSignalsSent = value;
    TriggerSignal signal{{.sender = this}, value};
    Signals::SendSignal(*this, signal);
}

// What the graph tells it.

void ObjectiveElement::ReachIfOtherControls() {
    const InputTypeMask mine = ToFlag(CurrentControls());
    // If the current controls aren't among the inputs, the intersection is 0 and differs from
    // mine. Only the flag is set: no camera, dialogue or signal comes with it.
    if ((inputs & mine) != mine) state = state | ObjectiveState::Reached;
}

void ObjectiveElement::UpdateFromAncestors(bool areReached, bool areHidden, glm::ivec2 triggerCoords) {
    // Only this flag can be taken back here. An objective that is already active stays active when
    // its ancestors no longer count as reached.
    state = areReached ? state | ObjectiveState::AncestorsReached : state & ~ObjectiveState::AncestorsReached;
    if (areReached && !Has(ObjectiveState::Active | ObjectiveState::Reached))
        ActivateObjective(triggerCoords);
    // Has to follow the activation, which sets Active: an objective that has just begun is then
    // shown even if it is marked as hidden.
    isHidden = areHidden || (hidden && !Has(ObjectiveState::Active | ObjectiveState::Reached));
}

// From its beginning to its end.

void ObjectiveElement::BeginObjectiveEffect() {
    ObjectiveEffectSignal signal{{.sender = this}, true};
    Signals::SendSignal(*this, signal);
}

void ObjectiveElement::EndObjectiveEffect() {
    ObjectiveEffectSignal signal{{.sender = this}, false};
    Signals::SendSignal(*this, signal);
}

void ObjectiveElement::ActivateObjective(glm::ivec2 triggerCoords) {
    if (!Check(!Has(ObjectiveState::Reached),
               "ObjectiveElement: Cannot activate objective, already reached ({0})", description))
        return;
    LogInfo("Activated objective: {0}", description);
    // Active from here on, before anything is announced, so reports count while the announcement
    // still waits in the queue.
    state = state | ObjectiveState::Active;
    BeginObjectiveEffect();
    // A held activation isn't queued. PhaseChanged starts it when the player's turn begins.
    if (activateInPlayerTurn)
        heldActivation = triggerCoords;
    else
        Battle().QueueCoroutine(AnnounceActivation(triggerCoords), GridBattle::Priority::High);
}

Routine ObjectiveElement::AnnounceActivation(glm::ivec2 triggerCoords) {
    TriggerOnStateChanged();
    co_await UntilHeroReleased();
    Battleground& battle = Battleground::Current();
    PlayerElement* hero = activateSelection == SelectPlayer::Quib     ? battle.QuibPlayer()
                          : activateSelection == SelectPlayer::Zendri ? battle.ZendriPlayer()
                                                                      : nullptr;
    if (hero && battle.Commander()) battle.Commander()->SelectNext(*hero);
    co_await Focus({activateCameraFocus, activateCameraZoom, activateCameraDuration, activateCameraHideUI,
                    activateCameraCoords},
                   triggerCoords);
    // Kept in a member, as ReachedObjective may have to stop this very dialogue.
    playedDialogue = onActivate.Choose(LessonControls());
    co_await AwaitIfAny(PlayDialogue(playedDialogue, DialoguePlayer::Skip::Allowed));
    // The time starts after camera and dialogue, so neither shortens reachAfterDuration.
    activationTime = World::Current().time.Exact(Clock::Scaled);
    // The objective may have been reached during the dialogue. Its triggers must then stay off,
    // because ReachedObjective has already run and wouldn't switch them off again.
    if (Has(ObjectiveState::Active)) SendTriggers(true);
}

void ObjectiveElement::OnFrame() {
    if (reachAfterDuration < 0 || !activationTime || !Has(ObjectiveState::Active)) return;
    const Phase phase = Battle().CurrentPhase();
    // The clock runs on in these phases; only the check waits. With a duration of 5 and a start at
    // 12, the objective is reached in the first frame after 17 that is in another phase.
    if (phase == Phase::Other || phase == Phase::LevelStart) return;
    if (World::Current().time.Exact(Clock::Scaled) - *activationTime > reachAfterDuration)
        ReachedObjective({0, 0});
}

void ObjectiveElement::ReachedObjective(glm::ivec2 triggerCoords) {
    // Makes it happen once, whatever reports come later, and keeps out reports that come too
    // early.
    if (Has(ObjectiveState::Reached) || !MayReport()) return;
    LogInfo("Reached objective: {0} ({1}, {2})", description, triggerCoords.x, triggerCoords.y);
    const bool wasActive = Has(ObjectiveState::Active);
    // Set before the calls below, because killing the enemies can send death signals back to this
    // objective. They find it reached and change nothing.
    state = (state | ObjectiveState::Reached) & ~ObjectiveState::Active;
    auto* dialogues = DialoguePlayer::Main();
    if (closeDialogOnReached && dialogues) dialogues->Stop(playedDialogue);
    // OnVictoryClaimed has already gone out by then, and Save did nothing because the objective
    // wasn't reached yet.
    if (Battle().IsVictoryClaimed()) Save();  // the blow that reached it has won the level first
    // If the announcement hasn't got as far as switching the triggers on, there is nothing to
    // switch off.
    if (activeSignalsSent) SendTriggers(false);
    if (killRemainingEnemies) KillEnemies();
    Battle().QueueCoroutine(AnnounceReached(triggerCoords, wasActive), GridBattle::Priority::High);
}

void ObjectiveElement::KillEnemies() {
    // Runs over a copy, as an attack can change the elements on the grid while the loop is still
    // going.
    for (const Ref<CellElement>& element : ToPooledList(Battle().AllElements()))
        if (element && Battleground::ElementCountsAsEnemy(*element, false, true, true))
            element->ReceiveAttack({.damage = 9999, .damageType = DamageType::Pierce});
}

Routine ObjectiveElement::AnnounceReached(glm::ivec2 triggerCoords, bool wasActive) {
    TriggerOnStateChanged();
    co_await UntilHeroReleased();
    co_await Focus({reachedCameraFocus, reachedCameraZoom, reachedCameraDuration, reachedCameraHideUI,
                    reachedCameraCoords},
                   triggerCoords);
    co_await AwaitIfAny(PlayDialogue(onReached.Choose(LessonControls()), DialoguePlayer::Skip::Allowed));
    // An objective reached before its activation has begun no effect, so there is none to end, and
    // it doesn't call the graph.
    if (!wasActive) co_return;
    EndObjectiveEffect();
    ObjectiveGraph::Current().UpdateObjectives(triggerCoords);
}

Routine ObjectiveElement::Focus(CameraRequest request, glm::ivec2 triggerCoords) {
    auto* camera = CameraMovementManagerXZ::Instance();
    if (request.focus == CameraFocus::None || !camera) co_return;
    // (0, 0) stands for no place, as when time alone reached the objective or the missing senders
    // vanished. GridCoords isn't checked like this.
    if (request.focus == CameraFocus::ObjectiveTrigger && triggerCoords == glm::ivec2(0)) {
        LogWarning("ObjectiveElement: ObjectiveTrigger camera focus but no trigger coords available");
        co_return;
    }
    // Lives in the routine, so the interface stays hidden until the camera movement is over.
    ActiveElements::Override uiOverride;
    if (request.hidesUi) uiOverride = {Battleground::Current().activeElements, BattleUIElements::None};
    const CameraMovementManagerXZ::ViewRequest how{
        .zoom = request.zoom > 0 ? std::optional(request.zoom) : std::nullopt,
        .duration = request.duration,
        .playerCannotInterrupt = true};
    CameraMovementManagerXZ::Movement movement;
    switch (request.focus) {
        case CameraFocus::ObjectiveTrigger: movement = camera->MoveToCoords(triggerCoords, how); break;
        case CameraFocus::Player: movement = camera->MoveToPlayers(how); break;
        case CameraFocus::GridCoords: movement = camera->MoveToCoords(request.coords, how); break;
        default: movement = camera->Zoom(how.zoom.value_or(camera->Size()), request.duration); break;
    }
    co_await *movement;
}

// The level, and the saved game.

void ObjectiveElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelStart) {
        const GameSave* save = SaveKeeper::Current().Save();
        // The identifier is checked first because that also proves there is a level, which the
        // next line dereferences.
        if (save && CheckObjectiveIdentifier() &&
            save->IsObjectiveCleared(*Battleground::Current().Level(), identifier))
            state = state | ObjectiveState::Cleared;
        // Objectives with a sender are left to the graph, which reaches them through their
        // ancestors.
        if (objectiveSenders == 0) ObjectiveGraph::Current().UpdateObjectives(*this, {0, 0});
    }
    // The exchange empties the held place before the routine starts, so later turns don't announce
    // it again.
    if (to == Phase::PlayerPlanification && heldActivation)
        Start(AnnounceActivation(*std::exchange(heldActivation, std::nullopt)));
    // Vanished senders send no signal, so they are looked for at the beginning of each player's
    // turn. The state is asked first, since the search itself changes the reporters.
    if (to == Phase::PlayerPlanification && !Has(ObjectiveState::Reached) && MayReport() &&
        StopWaitingForVanished())
        ReachedObjective({0, 0});
    if (to == Phase::LevelEnd) ObjectiveGraph::Current().LevelEnds(*this);
}

bool ObjectiveElement::CheckObjectiveIdentifier() const {
    // An objective without an identifier isn't meant to be saved, so this is no reason for a
    // warning.
    if (identifier.empty()) return false;
    const BattleLevel* level = Battleground::Current().Level();
    if (!level || !level->chapter) {  // only a warning, as trial levels have none
        LogWarning("Objective cannot be cleared: No current Chapter or Level");
        return false;
    }
    return Check(std::ranges::find(level->objectives, identifier) != level->objectives.end(),
                 "Objective cannot be cleared: Objective not added to level asset ({0} in {1})", identifier,
                 level->Name());
}

void ObjectiveElement::Save() {
    GameSave* save = SaveKeeper::Current().Save();
    if (!save || !Has(ObjectiveState::Reached) || !CheckObjectiveIdentifier()) return;
    const BattleLevel& level = *Battleground::Current().Level();
    // Asked before ClearObjective, which would make the answer yes. A side quest already cleared
    // in an earlier game isn't reported again.
    if (!save->IsObjectiveCleared(level, identifier))
        QuibAnalytics::SubQuestCleared{.levelIdentifier = level.identifier, .objectiveIdentifier = identifier}
            .Send();
    save->ClearObjective(level, identifier);
    AchievementManager* achievements = AchievementManager::Instance();
    if (achievements && save->AreAllObjectivesCleared())
        achievements->Achieved(AchievementManager::AID_ALL_SUBQUESTS, AchievementManager::unique);
}

void ObjectiveElement::ReportNeeds(LevelNeeds& needs) const {
    // The lists are empty when one report is enough, so the needs are asked for linked senders
    // too.
    const bool isReported = !triggers.empty() || !deaths.empty() || needs.HasSender<TriggerSignal>(*this) ||
                            needs.HasSender<DeathSignal>(*this);
    const bool endsWithBoss = hidden && Battleground::Current().Boss();  // he ends the level himself
    needs.Require(isReported || reachAfterDuration >= 0 || endsWithBoss, "nobody ever reaches it");
    if (!deaths.empty()) ReportIfTooLate(needs);
}

// Looks for an objective before this one that can take a while, during which the monsters may die
// unnoticed. A predecessor with a duration of -1 or 5 counts; one with 0 doesn't, as it is over
// almost as soon as it begins.
void ObjectiveElement::ReportIfTooLate(LevelNeeds& needs) const {
    const bool canBeTooLate =
        reachableOnlyWhenActive &&
        std::ranges::any_of(Battle().AllOf<ObjectiveElement>(), [&](const auto& one) {
            const auto& next = one->ISignalSender<ObjectiveSignal>::recipients;
            return one->reachAfterDuration != 0 && std::ranges::any_of(next, [&](const auto& recipient) {
                       return dynamic_cast<const ObjectiveElement*>(recipient.Get()) == this;
                   });
        });
    needs.Require(
        !canBeTooLate,
        "who has to die for it can be dead before it begins: reachableOnlyWhenActive must be false");
}

}  // namespace quib
