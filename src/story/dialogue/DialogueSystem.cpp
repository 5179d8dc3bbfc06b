/*
 * Runs one dialogue at a time and keeps what belongs to it in state. StartDialogue replaces that
 * state and hands the node to the runner, whose completion reaches NodeCompleted and EndDialogue,
 * which either keeps the last line open or closes. Close only sets flags; OnLateFrame shuts the
 * menu, unless another dialogue has begun by then. StopDialog takes the same path as a regular
 * end, while Abandon goes around it. Presses pass through ContinueButton, and the input lock is
 * measured from the start of the dialogue and the latest change of its line.
 */
#include "story/dialogue/DialogueSystem.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "core/objects/InstanceOf.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/Raise.h"
#include "engine/input/Fingers.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiGraphic.h"
#include "game/achievements/AchievementManager.h"
#include "game/catalog/ScriptProject.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"
#include "story/dialogue/DialogueCast.h"
#include "story/dialogue/DialogueContinueButton.h"
#include "story/dialogue/DialogueOptions.h"
#include "story/dialogue/QuibLineProvider.h"
#include "story/dialogue/QuibVariableStorage.h"
#include "ui/buttons/OverTimeButton.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(DialogueSystem)

static double Now() {
    return World::Current().time.Exact(Clock::Unscaled);
}

DialogueSystem* DialogueSystem::Instance() {
    return InstanceOf<DialogueSystem>().Get();
}

bool DialogueSystem::IsInPreview() {
    const GameManager* game = GameManager::Instance();
    return game && game->InDialogPreview();
}

void DialogueSystem::OnCreated() {
    Ref<DialogueSystem>& instance = InstanceOf<DialogueSystem>();
    // A second system destroys itself before it adds a runner, and the first stays the instance.
    if (instance) return Destroy();
    instance = this;
    runner = &Owner().Add<DialogueRunner>();
    runner->SetVariables(&Owner().Add<QuibVariableStorage>());
    runner->SetLineProvider(&Owner().Add<QuibLineProvider>());
    std::vector<Ref<DialogueView>> views(windows.begin(), windows.end());
    if (options) views.push_back(options);
    runner->SetViews(std::move(views));
}

void DialogueSystem::OnEnabled() {
    WhileEnabled(runner->OnNodeStart, &DialogueSystem::NodeStarted);
    WhileEnabled(runner->OnNodeComplete, &DialogueSystem::NodeCompleted);
    WhileEnabled(World::Current().Part<Locales>().OnSelected, &DialogueSystem::SelectedLocaleChanged);
    WhileEnabled(World::Current().Part<Fingers>().OnTap, &DialogueSystem::FingerTap);
    SetEnvironmentActive(false);
    if (GameManager* game = GameManager::Instance())
        WhileEnabled(game->OnIsLoadingChanged, &DialogueSystem::LoadingChanged);
    if (skipButton) WhileEnabled(skipButton->onPressedOverSeconds, &DialogueSystem::StopDialog);
    if (!dialogueMenu) return;
    if (MenuManager* menus = MenuManager::Instance()) menus->Register(*dialogueMenu);
    WhileEnabled(dialogueMenu->OnBeforeDeactivation, &DialogueSystem::MenuIsGone);
}

void DialogueSystem::SetVariable(const std::string& name, float value) {
    auto& variables = *Ref(Get<QuibVariableStorage>());
    variables.DoNotSaveVariable(name);
    variables.Set(name, value);
}

// A speaker without a costume comes back as the argument itself, so the reference lives no longer
// than the caller's string.
const std::string& DialogueSystem::InCostume(const std::string& speaker) const {
    const std::string* other = costumes.Find(speaker);
    return other ? *other : speaker;
}

// Beginning and end

Routine DialogueSystem::StartDialogueAndWait(DialogueReference dialogue, Skip skip, bool isAtTop) {
    if (!dialogue.IsSet()) co_return;
    if (const Ref<GameManager> game = GameManager::Instance()) {
        // The game can disappear during the wait, so the reference is tested each time.
        co_await While([&] { return game && game->IsLoading(); });
        if (game && game->CurrentState() != GameState::Battle)
            co_await AwaitIfAny(game->LoadingScreenFadingOut());
    }
    forceTopAdventureWindow = isAtTop;
    if (!StartDialogue(dialogue, skip)) co_return;

    /// Ends the dialogue if the caller's routine is destroyed.
    struct Listener {
        // The wait ends as soon as the runner has another dialogue number or another node, so a
        // jump to a different node ends it too.
        bool IsWaiting() const {
            return system && system->runner->DialogueNumber() == number &&
                   system->runner->CurrentNode() == node;
        }
        // After a regular end nothing matches any more and this does nothing. It abandons the
        // dialogue only if the routine is destroyed in the middle of the wait.
        ~Listener() {
            if (IsWaiting()) system->Abandon();
        }
        Ref<DialogueSystem> system;
        int number;
        std::string node;
    };
    // Created after StartDialogue has succeeded, so that it watches the new dialogue and not the
    // one before.
    const Listener listener{this, runner->DialogueNumber(), dialogue.nodeName};
    co_await While([&] { return listener.IsWaiting(); });
}

bool DialogueSystem::StartDialogue(const DialogueReference& dialogue, Skip skip) {
    if (!dialogue.IsSet()) return false;
    // Ends the old dialogue while its state still exists. If one was still running, it counts as
    // played, as after any other skip.
    if (state.isInProgress) StopDialog();
    const auto* project = dynamic_cast<const ScriptProject*>(dialogue.project.Get());
    const bool exists = project && project->script->FindNode(dialogue.nodeName);
    if (!Check(exists, "There is no dialogue {0} in {1}", dialogue.nodeName, dialogue.project->Path())) {
        if (state.isInProgress) Close();  // closes a last line that was kept open
        return false;
    }
    // Must come before the state is replaced. With the window already null, SetActiveWindow would
    // return early and leave the environment and the pointer capture of the old window in place.
    SetActiveWindow(nullptr);
    toRunForNextLine.clear();  // what the last dialogue didn't get to
    continueOperation.clear();
    // A fresh state also drops isClosing, so when one dialogue follows another within a frame,
    // OnLateFrame doesn't close the menu between them.
    state = {.dialogue = dialogue,
             .isInProgress = true,
             .cannotBeSkipped = skip == Skip::Refused,
             .startTime = Now()};
    // Reverses what KeepOpen may have done to the menu for an earlier last line.
    if (dialogueMenu) {
        dialogueMenu->SetLocking(true);
        dialogueMenu->SetHidesIngameUI(true);
        dialogueMenu->SetInputPassthrough(false);
    }
    if (MenuManager* menus = MenuManager::Instance(); menus && dialogueMenu) menus->Open(MenuId::Dialogue);
    if (continueButton) continueButton->Owner().SetActive(true);
    if (World::Current().IsRehearsal()) runner->SetViews({});  // there is nobody to read it
    // Comes last, since NodeStarted and the first line work on the state and menu prepared above.
    runner->StartNode(project->script, dialogue.nodeName);
    return true;
}

// The node that starts becomes the current dialogue, so after a jump CanSkip and MarkPlayed judge
// the new node and not the one the dialogue began with.
void DialogueSystem::NodeStarted(const std::string_view& node) {
    state.dialogue.nodeName = node;
    const GameSave* save = SaveKeeper::Current().Save();
    state.wasPlayedBefore = save && save->HasDialogBeenPlayed(state.dialogue);
}

void DialogueSystem::Stop(const DialogueReference& dialogue) {
    const bool isCurrent = state.isInProgress && dialogue.IsSet() &&
                           state.dialogue.project == dialogue.project &&
                           state.dialogue.nodeName == dialogue.nodeName;
    if (!isCurrent) return;
    StopDialog();
    if (state.isInProgress) Close();  // closes a last line that was kept open
}

void DialogueSystem::Do(PlayerAction action) {
    if (!state.isInProgress) return;
    switch (action) {
        case PlayerAction::ContinueDialogue: return ContinueButton(Press::RespectsInputLock);
        case PlayerAction::StopDialog:
        case PlayerAction::SkipButton: return StopDialog();
        case PlayerAction::SpeedUp: return SpeedUp();
        case PlayerAction::ResetSpeedUp: return ResetSpeedUp();
    }
}

void DialogueSystem::StopDialog() {
    const std::string left = runner->Stop();
    if (left.empty()) return OnDialogueEnd(End::Stopped);  // only its last line was still open
    // Set before raising, because the event leads through NodeCompleted to EndDialogue, which
    // reads it to report Stopped instead of Played.
    state.isStopped = true;
    Raise(runner->OnNodeComplete, "OnNodeComplete", left);
}

// Unlike StopDialog this doesn't raise OnNodeComplete, so NodeCompleted neither marks the dialogue
// nor passes the event on. Listeners of OnDialogueEnd still hear of it.
void DialogueSystem::Abandon() {
    if (!state.isInProgress) return;
    runner->Stop();
    OnDialogueEnd(End::Stopped);
    Close();
}

void DialogueSystem::NodeCompleted(const std::string_view& node) {
    const bool goesOn = runner->IsRunning();  // jumps to another node
    // A kept last line has already been marked and ended, so it isn't processed twice.
    if (state.isInProgress && !state.isLastLineKept) {
        MarkPlayed();
        if (!goesOn) EndDialogue();
    }
    // Passed on last: a listener that starts the next dialogue from here doesn't have it closed by
    // EndDialogue.
    onNodeComplete(std::string(node));
}

void DialogueSystem::EndDialogue() {
    const End end = std::exchange(state.isStopped, false) ? End::Stopped : End::Played;
    // Raised before Close, so listeners can still read which dialogue it was.
    OnDialogueEnd(end);
    if (continueButton) continueButton->ResetSpecialAction();
    // Only a dialogue that was played to its end keeps its line; a skipped one closes completely.
    if (state.keepsLastLine && state.window && end == End::Played)
        KeepOpen();
    else
        Close();
}

void DialogueSystem::MarkPlayed() const {
    GameSave* save = SaveKeeper::Current().Save();
    if (!save) return;
    save->MarkDialogAsPlayed(state.dialogue);
    const auto& ofTheHouse = AchievementManager::HOUSE_INTERACTION_DIALOGS;
    const std::string identifier = GameSave::GetDialogueIdentifier(state.dialogue);
    AchievementManager* achievements = AchievementManager::Instance();
    // The whole list is checked only when the dialogue just played belongs to it. As that one is
    // marked above, it already counts, and the last missing one completes the set.
    if (achievements && std::ranges::find(ofTheHouse, identifier) != std::end(ofTheHouse) &&
        save->AreDialogsMarkedAsPlayed(ofTheHouse))
        achievements->Achieved(AchievementManager::AID_ALL_HOUSE, AchievementManager::unique);
}

/// Keeps the last line open while the battle continues.
void DialogueSystem::KeepOpen() {
    // The dialogue stays in progress, and this flag makes CanSkip refuse and Invitation return the
    // dialogue.
    state.isLastLineKept = true;
    if (dialogueMenu) {
        dialogueMenu->SetLocking(false);
        dialogueMenu->SetHidesIngameUI(false);
        dialogueMenu->SetInputPassthrough(true);
    }
    SetEnvironmentActive(false);
    if (continueButton) continueButton->Owner().SetActive(false);
    for (const Ref<DialogueWindow>& window : windows)
        if (window && window != state.window) window->ResetWindow();
    // EndDialogue has made sure that there is a window.
    state.window->MakeSmall();
}

void DialogueSystem::Close() {
    state.isInProgress = state.isLastLineKept = false;
    state.dialogue = {};
    state.isClosing = true;
}

/// While heroes and monsters act, nobody can do what the last line asks for, and it would only cover them.
static bool IsPlayersTurn() {
    // Without a battleground it counts as the player's turn, and the phase isn't asked for.
    return !Battleground::Main() || Battle().CurrentPhase() == Phase::PlayerPlanification;
}

void DialogueSystem::OnLateFrame() {
    if (skipButton) skipButton->Owner().SetActive(CanSkip());
    if (state.isLastLineKept && state.window) state.window->ShowSmall(IsPlayersTurn());
    if (!std::exchange(state.isClosing, false) || state.isInProgress) return;
    SetActiveWindow(nullptr);
    MenuManager* menus = MenuManager::Instance();
    // Closing the menu resets the windows through MenuIsGone, so they aren't emptied here while it
    // is still open. If no menu is open, nothing would call that, and they are reset directly.
    if (menus && dialogueMenu && dialogueMenu->IsOpen())
        menus->Close(MenuId::Dialogue);
    else
        ResetWindows();
}

void DialogueSystem::ResetWindows() {
    // A dialogue that began while the old menu was closing keeps its windows.
    for (const Ref<DialogueWindow>& window : windows)
        if (window && !state.isInProgress) window->ResetWindow();
}

void DialogueSystem::LoadingChanged(const bool& isLoading) {
    // Only the beginning of loading matters. StartDialogueAndWait lets loading finish before it
    // starts anything.
    if (isLoading) Abandon();
}

void DialogueSystem::SetFurigana(bool value) {
    furigana = value;
    // Takes the path of a language change to repeat the current line; the locale itself isn't used
    // there.
    SelectedLocaleChanged(nullptr);
}

void DialogueSystem::SelectedLocaleChanged(Locale*) {
    isRefreshing = true;
    runner->RefreshViews();
    isRefreshing = false;
    if (state.isLastLineKept && state.window) state.window->MakeSmall();
}

// Input

bool DialogueSystem::CanSkip() const {
    return state.isInProgress && !state.isLastLineKept && !state.cannotBeSkipped && state.wasPlayedBefore &&
           !state.isWaitingForAnswer && !state.keepsLastLine;
}

bool DialogueSystem::IsInputLocked() const {
    // With 1 and 0.4 seconds, a dialogue started at 10 whose line appears at 10.8 is locked until
    // 11.2. If the typing ends at 12, it is locked again until 12.4.
    return Now() < state.startTime + dialogStartIgnoreInputFor ||
           Now() < state.lineTime + dialogDisplayedSafety;
}

bool DialogueSystem::CanBeContinued() const {
    return !IsInputLocked() && !(continueButton && continueButton->IsPaused());
}

void DialogueSystem::ContinueButton(Press press, Typing typing) {
    if (continueOperation.empty()) return ContinueDialogue(press, typing);
    // The list is emptied before its actions run, so one that plans something for the next press
    // isn't run or lost in this round. Planned actions ignore the input lock.
    for (const auto& action : std::exchange(continueOperation, {}))
        action();
}

void DialogueSystem::ContinueDialogue(Press press, Typing typing) {
    if (!state.window || (press == Press::RespectsInputLock && IsInputLocked())) return;
    if (typing == Typing::IsCutShort)
        state.window->UserRequestedImmediateViewAdvancement();
    else
        state.window->UserRequestedViewAdvancement();
}

// Windows

void DialogueSystem::SetEnvironmentActive(bool value) {
    for (const Ref<Object>& object : dialogEnvironment)
        if (object) object->SetActive(value);
}

void DialogueSystem::SetActiveWindow(DialogueWindow* value) {
    if (state.window == value) return;
    state.window = value;
    using enum DialogueWindow::Position;
    const bool isInBattle = value && HasAny(value->WindowPosition(), Battle);
    SetEnvironmentActive(isInBattle);
    // Without a window, and in battle, pointers are caught in any case. Only windows outside of
    // battle follow adventureCaptureInput.
    SetCaptureInput(!value || isInBattle || adventureCaptureInput);
}

void DialogueSystem::SetAdventureCaptureInput(bool value) {
    // Remembered as well as applied, because SetActiveWindow works out the capture anew for each
    // window.
    adventureCaptureInput = value;
    SetCaptureInput(value);
}

/// Otherwise a tap anywhere continues, and also reaches whatever is there. Keys continue in any case.
void DialogueSystem::SetCaptureInput(bool value) {
    // Stored even without a button, since FingerTap reads it: while the area catches pointers,
    // taps elsewhere don't continue.
    capturesInput = value;
    auto* area = continueButton ? continueButton->Get<UiGraphic>() : nullptr;
    if (area) area->SetCatchesPointers(value);
}

void DialogueSystem::LineAppeared(DialogueWindow& window) {
    // The window becomes active before the planned actions run, so they find it as ActiveWindow.
    SetActiveWindow(&window);
    state.lineTime = Now();
    for (const auto& action : std::exchange(toRunForNextLine, {}))
        action();
}

bool DialogueSystem::LineIsComplete() {
    // Restarts the lock, so a press meant to hurry the typing doesn't carry the player past the
    // finished line.
    state.lineTime = Now();
    return runner->IsRunning() && !state.isWaitingForAnswer &&
           !(continueButton && continueButton->HasSpecialContinue());
}

void DialogueSystem::SetIsRunningOptions(bool value) {
    if (!Check(state.isInProgress, "Cannot set OptionsAreRunning when no dialog is running.")) return;
    state.isWaitingForAnswer = value;
    // Locks input when the question appears and again when it is answered.
    state.lineTime = Now();
    if (state.window && value) state.window->HideContinueArrow();
}

DialogueWindow* DialogueSystem::GetDialogueWindow(DialogueWindow::Position position) const {
    // A window has to cover all flags that are asked for: one that has only one of two doesn't
    // match.
    for (const Ref<DialogueWindow>& window : windows)
        if (window && (window->WindowPosition() & position) == position) return window.Get();
    std::string sides;
    for (const EnumValue& side : ValuesOf<DialogueWindow::Position>())
        if (side.value & int(position)) sides += (sides.empty() ? "" : ", ") + std::string(side.name);
    LogError("No dialogue window for position '{0}' found", sides);
    return nullptr;
}

void DialogueSystem::AssignCharacter(const std::string& character, DialogueWindow& target) {
    // The others lose the character first, so it never has two windows at once.
    for (const Ref<DialogueWindow>& window : windows)
        if (window && window != &target && window->IsSpokenBy(character)) window->ChangeAvatar("");
    target.ChangeAvatar(character);
    if (character != "none" && Cast().Find(character).head.empty())
        LogInfo("Avatar not found : {0}", character);
}

}  // namespace quib
