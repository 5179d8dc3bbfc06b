/*
 * Applies one chosen effect to the camera, the input, the heroes, the interface or the combos.
 * Both kinds of signal lead to Apply, where true imposes the effect and false lifts it. Removal
 * from the grid runs UndoEffects, so that a restriction doesn't outlast the lesson.
 */
#include "battle/elements/tutorials/TutorialReceiverElement.h"

#include "battle/elements/CurrentControls.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/camera/PlayerTurnCamera.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(TutorialReceiverElement)

using Controls = PlayerTurnCamera::Controls;

static void SetLockCamera(Controls controls) {
    if (auto* camera = PlayerTurnCamera::Main()) camera->playerControls = controls;
}

void TutorialReceiverElement::Receive(TriggerSignal& signal) {
    // A stateless signal can't say when the effect ends, so it is reported and dropped.
    if (Check(!signal.stateless, "TutorialReceiverElement: Stateless trigger signals are not supported"))
        Apply(signal.value);
}

void TutorialReceiverElement::Apply(bool value) {
    Battleground& battle = Battleground::Current();
    switch (effect) {
        case Effect::LockCamera: return SetLockCamera(value ? Controls::None : Controls::PanAndZoom);
        // Names what is left to the player: a locked pan leaves the zoom. The camera has a single
        // value for this, so the last call wins.
        case Effect::LockCameraPan: return SetLockCamera(value ? Controls::Zoom : Controls::PanAndZoom);
        case Effect::LockCameraZoom: return SetLockCamera(value ? Controls::Pan : Controls::PanAndZoom);
        case Effect::LockCameraMode:
            // Forced on a gamepad alone, but lifted with any device, as the player may have
            // changed devices in between.
            if (auto* input = BattleInputManager::Main();
                input && (!value || CurrentControls() == InputType::Gamepad))
                input->SetLockCameraMode(value);
            return;
        case Effect::LockAllPlayers:
            for (const Ref<PlayerElement>& hero : battle.heroes.All())
                SetLockPlayer(hero.Get(), value);
            return;
        case Effect::LockQuib: return SetLockPlayer(battle.QuibPlayer(), value);
        case Effect::LockZendri: return SetLockPlayer(battle.ZendriPlayer(), value);
        case Effect::HideUI:
            // Ended first in both cases, so a repeated true replaces the override and false needs
            // no more than this.
            uiOverride.End();
            if (value) uiOverride = {battle.activeElements, shownUIElements};
            return;
        case Effect::UnlockSoloAttack:
            // Ignores the value and replaces the whole mask, so other combos disabled before are
            // allowed again. UndoEffects leaves this as it is.
            if (Grid* grid = CurrentGrid())
                grid->blueprint->disabledCombos =
                    ActionPatternMask::ComboAssist | ActionPatternMask::ComboAttack;
            return;
        case Effect::None:
            LogError("TutorialReceiverElement: No or invalid effect selected: {0}", NameOf(effect));
    }
}

// Null is allowed, so that callers can pass on a hero the level doesn't have. The lock is replaced
// as a whole, while the disabled attacks are passed along with this element as their source.
void TutorialReceiverElement::SetLockPlayer(PlayerElement* hero, bool value) {
    if (!hero) return;
    hero->SetLock(value ? locking : PlayerLocking::None);
    hero->DisableAttacks(*this, value ? lockAttacks : ActionPatternMask::None);
}

void TutorialReceiverElement::OnWillRemoveFromGrid() {
    UndoEffects();
    DummyElement::OnWillRemoveFromGrid();
}

/// The camera mode is only given back by the element that has forced it, as others may go earlier.
void TutorialReceiverElement::UndoEffects() {
    SetLockCamera(Controls::PanAndZoom);
    if (auto* input = BattleInputManager::Main(); input && effect == Effect::LockCameraMode)
        input->SetLockCameraMode(false);
    uiOverride.End();
    // The battle may already be gone here, and the heroes are then left alone.
    const Battleground* battle = Battleground::Main();
    if (!battle) return;
    for (const Ref<PlayerElement>& hero : battle->heroes.All()) {
        if (!hero) continue;
        hero->SetLock(PlayerLocking::None);
        hero->DisableAttacks(*this, ActionPatternMask::None);
    }
}

void TutorialReceiverElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal, ObjectiveEffectSignal>(*this);
    needs.Require(effect != Effect::None, "it doesn't say what it does");
}

}  // namespace quib
