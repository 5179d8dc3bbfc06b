#pragma once

#include "engine/fields/StoredDictionary.h"
#include "presentation/effects/Effect.h"
#include "story/dialogue/DialogueSystem.h"

namespace quib {

class IDialogueMarker;

/// The dialogue commands that work everywhere, such as <<position Quib left>>. OnCreated lists their names.
/// Those that need a battle are in BattleCommands.
class DialogueCommands : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    // Speakers and looks
    void SetCharacterPosition(std::string character, std::string position);
    void AdventureDialog(bool blocking);
    void AdjustTextAndOptions(float leftXPosition, float rightXPosition, float textMargin,
                              std::string colorLeft, std::string colorRight, bool disableAvatar);
    void ShowIcon(std::string icon);
    void ClearIcon();
    void Emotion(std::string name);
    void SFX(std::string name);
    void TutoWindowDown(std::string tutoWindow, bool backgroundActive);

    // Answers and consequences
    void DialogReturn(bool returnValue);
    void TriggerMarker(std::string markerId);
    void CameraFocus(int focusId) { CameraFocusString(std::to_string(focusId)); }
    void CameraFocusString(std::string focusId);
    void AdventureCameraFocus(int focusId);
    void AdventureMarker(int markerId);

    // Continuing
    void TutoKeepLastWindowOpen();
    void SetCannotSkipDialog() { system->SetCannotSkipDialog(true); }
    void SetSkippableDialog() { system->SetCannotSkipDialog(false); }
    void UseSpecialContinueAction(std::string name);
    void NoInterruption() { system->ForbidInterruption(); }
    RoutineHandle WaitS(float seconds);

    Routine RunMarker(Ref<IDialogueMarker> marker, bool continueAfter);
    void StartMarker(IDialogueMarker* marker, const std::string& id);
    void DialogueEnded(const DialogueSystem::End& end);

    StoredDictionary<std::string, Ref<Sprite>> icons;
    StoredDictionary<std::string, Effect> emotions;  // also play the next window's animation of that name
    StoredDictionary<std::string, Effect> specialEffects;

    Ref<DialogueSystem> system;
    std::vector<Ref<IDialogueMarker>> usedMarkers;

    BOOST_DESCRIBE_CLASS(DialogueCommands, (Component), (), (), (icons, emotions, specialEffects))
};

}  // namespace quib
