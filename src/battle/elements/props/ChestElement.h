#pragma once

#include "battle/grid/Phase.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/modules/AnimationEffect.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Holds the item that can be found in this level. It is opened by a hero's blow, or by a signal. What was
/// taken stays taken, even when the level is played again.
class ChestElement : public CellElement,
                     public ISignalRecipient<TriggerSignal>,
                     public ISignalRecipient<DeathSignal> {
public:
    static bool HasBeenOpened();
    /// Opens it after the heroes' turn, or at the end of the level.
    void Open();

    void Receive(TriggerSignal& signal) override;
    void Receive(DeathSignal&) override { Open(); }
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<DeathSignal>::OnSenderConnected;
    DamageResult ReceiveAttack(ElementAttack attack) override;

    AnimationPair closeIdle, openIdle;
    AnimationEffect openEffect;
    glm::vec2 cameraOffset{0};
    float cameraZoom = 0;      // 0: unchanged
    float cameraDuration = 0;  // seconds

protected:
    void OnEnabled() override;
    void OnAddedToCell() override;
    void OnWillRemoveFromCell() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void CheckOpen();
    void SaveWithVictory();
    Routine ShowOpening();
    /// False if the item was taken already.
    static bool SaveItem();

    bool queuedOpening = false;
    bool savedWithVictory = false;  // its opening still has to be shown

    BOOST_DESCRIBE_CLASS(ChestElement, (CellElement),
                         (closeIdle, openIdle, openEffect, cameraOffset, cameraZoom, cameraDuration), (), ())
};

}  // namespace quib
