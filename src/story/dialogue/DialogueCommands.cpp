/*
 * Connects script commands to the DialogueSystem, its windows and the markers of the scene.
 * OnCreated registers the handlers; some act immediately, while others queue their work for the
 * next line or the next press. Markers take one of two ways: TriggerMarker goes through RunMarker,
 * which holds the dialogue up, and the focus commands go through StartMarker, which doesn't.
 * DialogueEnded then tidies up icons, and after a skipped dialogue also the tutorial window and
 * the triggered markers.
 */
#include "story/dialogue/DialogueCommands.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"
#include "game/flow/DialogueLesson.h"
#include "game/flow/DialogueMarkers.h"
#include "presentation/effects/Dovarozuv.h"
#include "story/dialogue/DialogueContinueButton.h"
#include "story/dialogue/DialogueOptions.h"

namespace quib {

REGISTER_COMPONENT(DialogueCommands)

using Position = DialogueWindow::Position;

void DialogueCommands::OnCreated() {
    // Has to be set before OnEnabled, which subscribes to this system.
    system = Owner().Get<DialogueSystem>();
    CommandTable& commands = system->Runner().commands;
    commands.Add("position", this, &DialogueCommands::SetCharacterPosition);
    commands.Add("adventure", this, &DialogueCommands::AdventureDialog);
    commands.Add("return", this, &DialogueCommands::DialogReturn);
    commands.Add("formatNextOptions", this, &DialogueCommands::AdjustTextAndOptions);
    commands.Add("icon", this, &DialogueCommands::ShowIcon);
    commands.Add("clearIcon", this, &DialogueCommands::ClearIcon);
    commands.Add("emotion", this, &DialogueCommands::Emotion);
    commands.Add("SFX", this, &DialogueCommands::SFX);
    commands.Add("tutoWindowDown", this, &DialogueCommands::TutoWindowDown);
    commands.Add("marker", this, &DialogueCommands::TriggerMarker);
    commands.Add("cameraFocus", this, &DialogueCommands::CameraFocus);
    commands.Add("cameraFocusString", this, &DialogueCommands::CameraFocusString);
    commands.Add("adventureCameraFocus", this, &DialogueCommands::AdventureCameraFocus);
    commands.Add("adventureDialogueMarker", this, &DialogueCommands::AdventureMarker);
    commands.Add("keepLastWindowOpen", this, &DialogueCommands::TutoKeepLastWindowOpen);
    commands.Add("noskip", this, &DialogueCommands::SetCannotSkipDialog);
    commands.Add("skippable", this, &DialogueCommands::SetSkippableDialog);
    commands.Add("specialContinueAction", this, &DialogueCommands::UseSpecialContinueAction);
    commands.Add("noInterruption", this, &DialogueCommands::NoInterruption);
    commands.Add("waitS", this, &DialogueCommands::WaitS);
}

void DialogueCommands::OnEnabled() {
    WhileEnabled(system->OnDialogueEnd, &DialogueCommands::DialogueEnded);
}

void DialogueCommands::DialogueEnded(const DialogueSystem::End& end) {
    if (end == DialogueSystem::End::Stopped) TutoWindowDown("clear", true);
    // The list is emptied after every dialogue, but the markers are reset just when it was stopped
    // early. One that ran its course keeps its effects.
    for (const Ref<IDialogueMarker>& marker : std::exchange(usedMarkers, {}))
        if (marker && end == DialogueSystem::End::Stopped) marker->Reset();
    for (const Ref<DialogueWindow>& window : system->Windows())
        if (window) window->ToggleIcon(nullptr);
}

// Speakers and windows

void DialogueCommands::SetCharacterPosition(std::string character, std::string position) {
    const Position side = DialogueWindow::ParsePosition(position);
    if (!Check(side != Position::Undefined,
               "Invalid dialog position '{0}', should be either ('left', 'right', 'top' or 'bottom')",
               position))
        return;
    // The side is combined with the kind of window, so "top" asks for Top | Battle.
    // AdventureDialog does the same with Position::Adventure.
    if (DialogueWindow* window = system->GetDialogueWindow(side | Position::Battle))
        system->AssignCharacter(character, *window);
}

/// If it doesn't block, taps also reach the house, so the player can walk while somebody speaks.
void DialogueCommands::AdventureDialog(bool blocking) {
    const Position side = system->TakeForceTopAdventureWindow() ? Position::Top : Position::Bottom;
    DialogueWindow* window = system->GetDialogueWindow(side | Position::Adventure);
    if (!window) return;
    system->SetAdventureCaptureInput(blocking);
    system->AssignCharacter("none", *window);
    // Drops the settings of an earlier formatNextOptions.
    system->SetOptionsTextSettings(std::nullopt);
}

/// Negative numbers restore the default.
void DialogueCommands::AdjustTextAndOptions(float leftXPosition, float rightXPosition, float textMargin,
                                            std::string colorLeft, std::string colorRight,
                                            bool disableAvatar) {
    const OptionsTextSettings& usual = system->DefaultOptionsTextSettings();
    // Zero counts as given: 0 is used as it is, while -1 takes the default.
    const auto place = [](float given, float otherwise) { return given >= 0 ? given : otherwise; };
    const auto color = [](const std::string& text) {
        // The '#' is optional, so "ff0000" is read as "#ff0000". Text that isn't a colour gives a
        // default Color, not the usual option colour.
        return Color::FromHex(text.starts_with('#') ? text : "#" + text).value_or(Color());
    };
    system->SetOptionsTextSettings(OptionsTextSettings{
        place(leftXPosition, usual.optionLeftXPosition), place(rightXPosition, usual.optionRightXPosition),
        place(textMargin, usual.textLRMargin), color(colorLeft), color(colorRight), disableAvatar});
}

void DialogueCommands::ShowIcon(std::string name) {
    const Ref<Sprite>* icon = icons.Find(name);
    // An unknown name is reported and shown as the standard attack; if that is missing too, no
    // icon appears.
    if (!Check(icon, "No icon for {0}", name)) icon = icons.Find("standardAttack");
    if (!icon) return;
    system->DoAtNextLine([system = system, icon = *icon] {
        // The window is looked up when the line starts, since the next line may use a different
        // one from now. The icon is captured by value, as the pointer into the dictionary belongs
        // to this call.
        if (DialogueWindow* window = system->ActiveWindow()) window->ToggleIcon(icon);
    });
}

void DialogueCommands::ClearIcon() {
    // Acts immediately on the current window, whereas ShowIcon waits for the next line.
    if (DialogueWindow* window = system->ActiveWindow()) window->ToggleIcon(nullptr);
}

void DialogueCommands::Emotion(std::string name) {
    Effect* emotion = emotions.Find(name);
    if (!emotion) return LogWarning("No emotion found for {0}", name);
    // The effect is performed now, but the window's animation of the same name waits for the next
    // line and its window.
    Dovarozuv::Perform(*emotion, *this);
    system->DoAtNextLine([system = system, name] {
        if (DialogueWindow* window = system->ActiveWindow()) window->TriggerAnimation(name);
    });
}

void DialogueCommands::SFX(std::string name) {
    Effect* effect = specialEffects.Find(name);
    if (!effect) return LogWarning("No special effect found for the name {0}.", name);
    Dovarozuv::Perform(*effect, *this);
}

void DialogueCommands::TutoWindowDown(std::string tutoWindow, bool backgroundActive) {
    auto* lesson = World::Current().scenes.FindFirst<DialogueLesson>();
    // Scripts write "clear" where the lesson expects an empty name. Scenes without a
    // DialogueLesson ignore the command.
    if (lesson) lesson->ChangeTutoWindow(tutoWindow == "clear" ? "" : tutoWindow, backgroundActive);
}

// Answers and consequences

void DialogueCommands::DialogReturn(bool returnValue) {
    system->SetAnswer(returnValue);
}

void DialogueCommands::TriggerMarker(std::string markerId) {
    if (DialogueSystem::IsInPreview()) return;
    const Ref<IDialogueMarker> marker = DialogueMarkers::Current().GetMarker(markerId);
    if (!marker)
        return LogInfo("Dialog {0}: Marker named '{1}' not found", system->Runner().CurrentNode(), markerId);
    // Remembered before it runs, so that DialogueEnded can also reset a marker still waiting for
    // the press.
    usedMarkers.push_back(marker);
    // A marker for the beginning of the line runs right away and leaves going on to the player.
    // Any other waits for the next press, and RunMarker continues the dialogue when it is
    // finished.
    if (marker->ExecuteInDialogue() == IDialogueMarker::ExecuteAt::BeginningOfLine)
        Start(RunMarker(marker, false));
    else
        system->DoAtNextPress([self = Ref(this), marker] { self->Start(self->RunMarker(marker, true)); });
}

/// If the dialogue is skipped, the marker may still be busy during the next one, which it doesn't hold up.
Routine DialogueCommands::RunMarker(Ref<IDialogueMarker> marker, bool continueAfter) {
    // The number tells this dialogue from a later one. When it changes, the wait below ends and
    // the dialogue isn't continued from here.
    const int dialogue = system->Runner().DialogueNumber();
    const auto isCurrent = [&] { return system->Runner().DialogueNumber() == dialogue; };
    {
        // Pauses the continue button until the end of this block, so the pause is over before
        // ContinueDialogue is called.
        const DialogueContinueButton::Pause nobodyGoesOn(system->GetContinueButton());
        // The marker gets a routine of its own, so it can carry on after this one stops waiting.
        // It may have been removed before the press, and then there is nothing to wait for.
        const RoutineHandle busy = marker ? Start(marker->MarkerCoroutine()) : RoutineHandle();
        co_await While([&] { return busy.IsRunning() && isCurrent(); });
    }
    if (continueAfter && isCurrent()) system->ContinueDialogue(DialogueSystem::Press::RespectsInputLock);
}

void DialogueCommands::CameraFocusString(std::string focusId) {
    if (!DialogueSystem::IsInPreview()) StartMarker(DialogueMarkers::Current().GetMarker(focusId), focusId);
}

void DialogueCommands::AdventureMarker(int markerId) {
    // Markers are found by text, so the number 3 looks for "3", here among those of the house.
    const std::string id = std::to_string(markerId);
    if (!DialogueSystem::IsInPreview()) StartMarker(DialogueMarkers::OfHouse().GetMarker(id), id);
}

/// Camera markers are done at once, so the camera moves even if they are meant for the end of the line.
void DialogueCommands::AdventureCameraFocus(int focusId) {
    if (DialogueSystem::IsInPreview()) return;
    IDialogueMarker* marker = DialogueMarkers::OfHouse().GetMarker(std::to_string(focusId));
    // Calling MarkerCoroutine already does the work of such a marker, and an empty routine shows
    // that nothing is left. If the marker is missing or has a routine, AdventureMarker takes over,
    // and StartMarker reports a missing one.
    const bool isDone = marker && !marker->MarkerCoroutine();
    if (!isDone) AdventureMarker(focusId);
}

/// Doesn't wait for the marker.
void DialogueCommands::StartMarker(IDialogueMarker* marker, const std::string& id) {
    if (!Check(marker, "Missing camera focus with id {0} on this scene.", id)) return;
    // Holds Refs because the marker may disappear before the press. The marker isn't added to
    // usedMarkers, so a skipped dialogue doesn't reset it.
    auto start = [self = Ref(this), marker = Ref(marker)] {
        if (Routine routine = marker ? marker->MarkerCoroutine() : Routine()) self->Start(std::move(routine));
    };
    // Here just EndOfLine waits for a press, while in TriggerMarker everything except
    // BeginningOfLine does.
    if (marker->ExecuteInDialogue() == IDialogueMarker::ExecuteAt::EndOfLine)
        system->DoAtNextPress(start);
    else
        start();
}

// Continuing

void DialogueCommands::TutoKeepLastWindowOpen() {
    if (!DialogueSystem::IsInPreview()) system->KeepLastWindowOpen();
}

void DialogueCommands::UseSpecialContinueAction(std::string name) {
    system->GetContinueButton().UseSpecialAction(name);
    // Hides the arrow in the window that is active now; without one, the special action is still
    // set.
    if (DialogueWindow* window = system->ActiveWindow()) window->HideContinueArrow();
}

RoutineHandle DialogueCommands::WaitS(float seconds) {
    if (DialogueSystem::IsInPreview()) return {};
    // Counts unscaled seconds, so a changed time scale doesn't stretch or shorten the wait. The
    // preview gets an empty handle instead.
    return Start(Wait::ForUnscaledSeconds(seconds));
}

}  // namespace quib
