/*
 * Shows a hint for certain kinds of input until the player has run or interacted as it asks.
 * Changes of the input type, the device or the menus all lead to Show, which works out the
 * visibility anew. Ran and Interacted lead to Hide, which sets a flag in the saved game, fades the
 * hint out and destroys it. On a later load SaveLoaded finds the flag and removes the hint at
 * once.
 */
#include "adventure/hints/AdventureTutorialText.h"

#include "adventure/input/AdventureInputManager.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "game/save/SaveKeeper.h"
#include "input/InputTypeForLessons.h"
#include "tween/Animate.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(AdventureTutorialText)

void AdventureTutorialText::OnEnabled() {
    // Without an identifier, all such hints would share one flag, and following one would remove
    // the others.
    if (!Check(!identifier.empty(), "AdventureTutorialText: No identifier set")) return SetEnabled(false);
    SaveKeeper& saves = SaveKeeper::Current();
    WhileEnabled(saves.OnLoaded, &AdventureTutorialText::SaveLoaded);
    if (GameSave* save = saves.Save()) SaveLoaded(*save);
    if (InputManager* input = InputManager::Main()) {
        WhileEnabled(input->OnCurrentInputTypeChanged, &AdventureTutorialText::InputTypeChanged);
        WhileEnabled(input->OnCurrentDeviceChanged, &AdventureTutorialText::DeviceChanged);
    }
    if (MenuManager* menus = MenuManager::Instance())
        WhileEnabled(menus->OnCaptureInputChanged, &AdventureTutorialText::MenusCapture);
    Show();
    if (AdventureInputManager* input = AdventureInputManager::Main()) {
        WhileEnabled(input->OnRun, &AdventureTutorialText::Ran);
        WhileEnabled(input->OnInteract, &AdventureTutorialText::Interacted);
    }
}

void AdventureTutorialText::SaveLoaded(GameSave& save) {
    if (save.GetAdventureFlag(IdentifierPrefix + identifier)) Owner().Destroy();
}

bool AdventureTutorialText::IsShown() const {
    const InputManager* input = InputManager::Main();
    // Without an input manager the type is unknown, so the hint stays hidden and can't be
    // completed.
    return input && HasAny(showForInputs, ToFlag(InputTypeForLessons(input->CurrentInputType())));
}

bool AdventureTutorialText::IsCovered() const {
    const MenuManager* menus = MenuManager::Instance();
    return menus && menus->CaptureInput();
}

/// Hidden while a menu is open, because it would shine through.
void AdventureTutorialText::Show() {
    // Once triggered, the fade owns the alpha. Setting it here would make the hint flash up again.
    if (auto* look = Get<CanvasGroup>(); look && !triggered)
        look->SetAlpha(IsShown() && !IsCovered() ? 1 : 0);
}

void AdventureTutorialText::Ran(float seconds) {
    // With a minimumTime of 2, a report of 1.5 seconds does nothing and one of 2 hides the hint.
    // Running with an input that the hint isn't meant for doesn't count.
    if (action == ActionType::Run && seconds >= minimumTime && IsShown()) Hide();
}

void AdventureTutorialText::Interacted(IInteractive*) {
    if (action == ActionType::Interact && IsShown()) Hide();
}

void AdventureTutorialText::Hide() {
    // Running goes on during the fade, so later calls must not start another one.
    if (std::exchange(triggered, true)) return;
    // Set before the fade, so the hint counts as followed even if the room is left before the fade
    // ends.
    if (GameSave* save = SaveKeeper::Current().Save()) save->SetAdventureFlag(IdentifierPrefix + identifier);
    auto* look = Get<CanvasGroup>();
    if (!look) return Owner().Destroy();
    Animate::To(*look, fadeOutTime, "alpha", 0.0f).OnComplete(this, &AdventureTutorialText::Faded);
}

void AdventureTutorialText::Faded() {
    Owner().Destroy();
}

}  // namespace quib
