/*
 * Declares a lamp that can be switched by trigger signals, deaths and blows. They all come down to
 * Switch with the wanted state, and those that toggle take the opposite of IsLit. No flag is
 * stored here, so a LightModule enabled or disabled elsewhere is still read correctly, though only
 * Switch updates the picture.
 */
#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/grid/signals/GridSignal.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "engine/animation/SpriteClip.h"

namespace quib {

class LightModule;
class SpriteAnimationPlayer;

/// A lamp. Signals switch its LightModule, and so do blows with `switchOnAttack`.
class LightElement : public CellElement,
                     public ISignalRecipient<TriggerSignal>,
                     public ISignalRecipient<DeathSignal> {
public:
    // Does nothing if the lamp is already in that state, so repeated signals don't restart the
    // animation.
    void Switch(bool enabled);
    bool IsLit() const;

    /// A pulse toggles it.
    void Receive(TriggerSignal& signal) override { Switch(signal.stateless ? !IsLit() : signal.value); }
    void Receive(DeathSignal&) override { Switch(!IsLit()); }
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<DeathSignal>::OnSenderConnected;

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser,
                                                        bool willStopInCell) override {
        // Traversable lamps cost as much as a plain step, whether or not somebody stops there.
        return traversable ? GridTraversal::DefaultCost
                           : CellElement::CalculateTraversingCostInternal(traverser, willStopInCell);
    }

    bool switchOnAttack = false;
    bool traversable = false;
    Ref<Object> editorVisuals;  // shows level designers where it is; removed in the game
    Ref<SpriteClip> lightOffIdle, lightTurnOn, lightOnIdle, lightTurnOff;

protected:
    void OnEnabled() override;
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

private:
    void ShowState(bool isChange);

    // Looked up in OnEnabled; until then IsLit is false.
    Ref<LightModule> light;
    Ref<SpriteAnimationPlayer> player;

    BOOST_DESCRIBE_CLASS(LightElement, (CellElement),
                         (switchOnAttack, traversable, editorVisuals, lightOffIdle, lightTurnOn, lightOnIdle,
                          lightTurnOff),
                         (), ())
};

}  // namespace quib
