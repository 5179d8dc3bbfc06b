/*
 * Declares a grid element that restricts the player according to a signal's value. The fields
 * choose the effect and its extent; Apply carries it out and UndoEffects takes it back on removal.
 */
#pragma once

#include "battle/flow/display/ActiveElements.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Takes something away from the player for as long as a lesson wants. A linked objective does so while it is
/// active.
class TutorialReceiverElement : public DummyElement,
                                public ISignalRecipient<TriggerSignal>,
                                public ISignalRecipient<ObjectiveEffectSignal>,
                                public IHasNeeds {
public:
    // Explicit values with gaps leave room to add an effect to a group without renumbering the
    // others.
    enum class Effect {
        None = 0,
        LockCamera = 10,
        LockCameraPan = 11,
        LockCameraZoom = 12,
        LockCameraMode = 13,
        LockAllPlayers = 20,
        LockQuib = 21,
        LockZendri = 22,
        HideUI = 30,
        UnlockSoloAttack = 41,
    };
    BOOST_DESCRIBE_NESTED_ENUM(Effect, None, LockCamera, LockCameraPan, LockCameraZoom, LockCameraMode,
                               LockAllPlayers, LockQuib, LockZendri, HideUI, UnlockSoloAttack)

    void Receive(TriggerSignal& signal) override;
    // Goes straight to Apply, without the test for stateless signals that a trigger has to pass.
    void Receive(ObjectiveEffectSignal& signal) override { Apply(signal.value); }
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<ObjectiveEffectSignal>::OnSenderConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    Effect effect = Effect::None;
    // What the three effects on heroes set for true; for false they set None.
    PlayerLocking locking = PlayerLocking::None;
    // Used by the same effects as locking.
    ActionPatternMask lockAttacks = ActionPatternMask::None;
    BattleUIElements shownUIElements = BattleUIElements::None;  // left by HideUI

protected:
    void OnWillRemoveFromGrid() override;

private:
    void Apply(bool value);
    void SetLockPlayer(PlayerElement* hero, bool value);
    // Runs whatever the effect is, even if no signal ever came, so it has to be harmless then.
    void UndoEffects();

    // Kept as a member because the override has to last from one signal to the next.
    ActiveElements::Override uiOverride;

    BOOST_DESCRIBE_CLASS(TutorialReceiverElement, (DummyElement),
                         (effect, locking, lockAttacks, shownUIElements), (), ())
};

}  // namespace quib
