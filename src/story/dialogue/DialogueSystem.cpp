#include "story/dialogue/DialogueSystem.h"

#include <algorithm>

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

// Beginning and end

Routine DialogueSystem::StartDialogueAndWait(DialogueReference dialogue, Skip skip, bool isAtTop) {
    if (!dialogue.IsSet()) co_return;
    if (const Ref<GameManager> game = GameManager::Instance()) {
        co_await While([&] { return game && game->IsLoading(); });
        if (game && game->CurrentState() != GameState::Battle)
            co_await AwaitIfAny(game->LoadingScreenFadingOut());
    }
    forceTopAdventureWindow = isAtTop;
    if (!StartDialogue(dialogue, skip)) co_return;

    /// Ends the dialogue if the caller's routine is destroyed.
    struct Listener {
        bool IsWaiting() const {
            return system && system->runner->DialogueNumber() == number &&
                   system->runner->CurrentNode() == node;
        }
        ~Listener() {
            if (IsWaiting()) system->Abandon();
        }
        Ref<DialogueSystem> system;
        int number;
        std::string node;
    };
    const Listener listener{this, runner->DialogueNumber(), dialogue.nodeName};
    co_await While([&] { return listener.IsWaiting(); });
}

bool DialogueSystem::StartDialogue(const DialogueReference& dialogue, Skip skip) {
    if (!dialogue.IsSet()) return false;
    if (talk.isInProgress) StopDialog();
    const auto* project = dynamic_cast<const ScriptProject*>(dialogue.project.Get());
    const bool exists = project && project->script->FindNode(dialogue.nodeName);
    if (!Check(exists, "There is no dialogue {0} in {1}", dialogue.nodeName, dialogue.project->Path())) {
        if (talk.isInProgress) Close();  // closes a last line that was kept open
        return false;
    }
    SetActiveWindow(nullptr);
    toRunForNextLine.clear();  // what the last dialogue didn't get to
    continueOperation.clear();
    talk = {.dialogue = dialogue,
            .isInProgress = true,
            .cannotBeSkipped = skip == Skip::Refused,
            .startTime = Now()};
    if (dialogueMenu) {
        dialogueMenu->SetLocking(true);
        dialogueMenu->SetHidesIngameUI(true);
        dialogueMenu->SetInputPassthrough(false);
    }
    if (MenuManager* menus = MenuManager::Instance(); menus && dialogueMenu) menus->Open(MenuId::Dialogue);
    if (continueButton) continueButton->Owner().SetActive(true);
    if (World::Current().IsRehearsal()) runner->SetViews({});  // there is nobody to read it
    runner->StartNode(project->script, dialogue.nodeName);
    return true;
}

void DialogueSystem::NodeStarted(const std::string_view& node) {
    talk.dialogue.nodeName = node;
    const GameSave* save = SaveKeeper::Current().Save();
    talk.wasPlayedBefore = save && save->HasDialogBeenPlayed(talk.dialogue);
}

void DialogueSystem::Stop(const DialogueReference& dialogue) {
    const bool isCurrent = talk.isInProgress && dialogue.IsSet() &&
                           talk.dialogue.project == dialogue.project &&
                           talk.dialogue.nodeName == dialogue.nodeName;
    if (!isCurrent) return;
    StopDialog();
    if (talk.isInProgress) Close();  // closes a last line that was kept open
}

void DialogueSystem::Do(Deed deed) {
    if (!talk.isInProgress) return;
    switch (deed) {
        case Deed::ContinueDialogue: return ContinueButton(Press::Careful);
        case Deed::StopDialog:
        case Deed::SkipButton: return StopDialog();
        case Deed::SpeedUp: return SpeedUp();
        case Deed::ResetSpeedUp: return ResetSpeedUp();
    }
}

void DialogueSystem::StopDialog() {
    const std::string left = runner->Stop();
    if (left.empty()) return OnDialogueEnd(End::Stopped);  // only its last line was still open
    talk.isStopped = true;
    Raise(runner->OnNodeComplete, "OnNodeComplete", left);
}

void DialogueSystem::Abandon() {
    if (!talk.isInProgress) return;
    runner->Stop();
    OnDialogueEnd(End::Stopped);
    Close();
}

void DialogueSystem::NodeCompleted(const std::string_view& node) {
    const bool goesOn = runner->IsRunning();  // jumps to another node
    if (talk.isInProgress && !talk.isLastLineKept) {
        MarkPlayed();
        if (!goesOn) EndDialogue();
    }
    onNodeComplete(std::string(node));
}

void DialogueSystem::EndDialogue() {
    const End end = std::exchange(talk.isStopped, false) ? End::Stopped : End::Played;
    OnDialogueEnd(end);
    if (continueButton) continueButton->ResetSpecialAction();
    if (talk.keepsLastLine && talk.window && end == End::Played)
        KeepOpen();
    else
        Close();
}

void DialogueSystem::MarkPlayed() const {
    GameSave* save = SaveKeeper::Current().Save();
    if (!save) return;
    save->MarkDialogAsPlayed(talk.dialogue);
    const auto& ofTheHouse = AchievementManager::HOUSE_INTERACTION_DIALOGS;
    const std::string identifier = GameSave::GetDialogueIdentifier(talk.dialogue);
    AchievementManager* achievements = AchievementManager::Instance();
    if (achievements && std::ranges::find(ofTheHouse, identifier) != std::end(ofTheHouse) &&
        save->AreDialogsMarkedAsPlayed(ofTheHouse))
        achievements->Achieved(AchievementManager::AID_ALL_HOUSE, AchievementManager::unique);
}

/// Keeps the last line open while the battle continues.
void DialogueSystem::KeepOpen() {
    talk.isLastLineKept = true;
    if (dialogueMenu) {
        dialogueMenu->SetLocking(false);
        dialogueMenu->SetHidesIngameUI(false);
        dialogueMenu->SetInputPassthrough(true);
    }
    SetEnvironmentActive(false);
    if (continueButton) continueButton->Owner().SetActive(false);
    for (const Ref<DialogueWindow>& window : windows)
        if (window && window != talk.window) window->ResetWindow();
    talk.window->MakeSmall();
}

void DialogueSystem::Close() {
    talk.isInProgress = talk.isLastLineKept = false;
    talk.dialogue = {};
    talk.isClosing = true;
}

void DialogueSystem::OnLateFrame() {
    if (skipButton) skipButton->Owner().SetActive(CanSkip());
    if (!std::exchange(talk.isClosing, false) || talk.isInProgress) return;
    SetActiveWindow(nullptr);
    MenuManager* menus = MenuManager::Instance();
    if (menus && dialogueMenu && dialogueMenu->IsOpen())
        menus->Close(MenuId::Dialogue);
    else
        ResetWindows();
}

void DialogueSystem::ResetWindows() {
    for (const Ref<DialogueWindow>& window : windows)
        if (window && !talk.isInProgress) window->ResetWindow();
}

void DialogueSystem::LoadingChanged(const bool& isLoading) {
    if (isLoading) Abandon();
}

void DialogueSystem::SetFurigana(bool value) {
    furigana = value;
    SelectedLocaleChanged(nullptr);
}

void DialogueSystem::SelectedLocaleChanged(Locale*) {
    isShowingAgain = true;
    runner->ShowAgain();
    isShowingAgain = false;
}

// Input

bool DialogueSystem::CanSkip() const {
    return talk.isInProgress && !talk.isLastLineKept && !talk.cannotBeSkipped && talk.wasPlayedBefore &&
           !talk.asks && !talk.keepsLastLine;
}

bool DialogueSystem::IsInputLocked() const {
    return Now() < talk.startTime + dialogStartIgnoreInputFor ||
           Now() < talk.lineTime + dialogDisplayedSafety;
}

void DialogueSystem::ContinueButton(Press press, Typing typing) {
    if (continueOperation.empty()) return ContinueDialogue(press, typing);
    for (const auto& deed : std::exchange(continueOperation, {}))
        deed();
}

void DialogueSystem::ContinueDialogue(Press press, Typing typing) {
    if (!talk.window || (press == Press::Careful && IsInputLocked())) return;
    if (typing == Typing::IsCutShort)
        talk.window->UserRequestedImmediateViewAdvancement();
    else
        talk.window->UserRequestedViewAdvancement();
}

// Windows

void DialogueSystem::SetEnvironmentActive(bool value) {
    for (const Ref<Object>& object : dialogEnvironment)
        if (object) object->SetActive(value);
}

void DialogueSystem::SetActiveWindow(DialogueWindow* value) {
    if (talk.window == value) return;
    talk.window = value;
    using enum DialogueWindow::Position;
    const bool isInBattle = value && HasAny(value->WindowPosition(), Battle);
    SetEnvironmentActive(isInBattle);
    SetCaptureInput(!value || isInBattle || adventureCaptureInput);
}

/// Otherwise a tap anywhere continues, and also reaches whatever is there. Keys continue in any case.
void DialogueSystem::SetCaptureInput(bool value) {
    capturesInput = value;
    auto* area = continueButton ? continueButton->Get<UiGraphic>() : nullptr;
    if (area) area->SetCatchesPointers(value);
}

void DialogueSystem::WindowHasLine(DialogueWindow& window) {
    SetActiveWindow(&window);
    talk.lineTime = Now();
    for (const auto& deed : std::exchange(toRunForNextLine, {}))
        deed();
}

bool DialogueSystem::LineIsComplete() {
    talk.lineTime = Now();
    return runner->IsRunning() && !talk.asks && !(continueButton && continueButton->HasSpecialContinue());
}

void DialogueSystem::SetIsRunningOptions(bool value) {
    if (!Check(talk.isInProgress, "Cannot set OptionsAreRunning when no dialog is running.")) return;
    talk.asks = value;
    talk.lineTime = Now();
    if (talk.window && value) talk.window->HideContinueArrow();
}

DialogueWindow* DialogueSystem::GetDialogueWindow(DialogueWindow::Position position) const {
    for (const Ref<DialogueWindow>& window : windows)
        if (window && (window->WindowPosition() & position) == position) return window.Get();
    LogError("No dialogue window for position '{0}' found", int(position));
    return nullptr;
}

void DialogueSystem::AssignCharacter(const std::string& character, DialogueWindow& target) {
    for (const Ref<DialogueWindow>& window : windows)
        if (window && window != &target && window->IsSpokenBy(character)) window->ChangeAvatar("");
    target.ChangeAvatar(character);
}

}  // namespace quib
