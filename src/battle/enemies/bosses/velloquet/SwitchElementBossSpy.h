#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/ISwitch.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "engine/objects/Object.h"

namespace quib {

/// One of Velloquet's buttons. Only his own strikes press it. It then signals a turret, and stays pressed
/// until it is armed again.
class SwitchElementBossSpy : public CellElement,
                             public ISwitch,
                             public ISignalSender<TriggerSignal>,
                             public ISignalRecipient<TriggerSignal>,
                             public IHasNeeds {
public:
    void Switch(bool) override {}
    /// Arms it.
    void Receive(TriggerSignal& signal) override;

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override {
        return GridTraversal::ImpassableCost;
    }
    DamageResult ReceiveAttack(ElementAttack attack) override;
    bool ShouldShowTargetMark(const CellMark&) const override {
        return !switchDisabled && switchInteractable;
    }
    void ReportNeeds(LevelNeeds& needs) const override;

    bool startActive = true;         // armed
    bool switchDisabled = false;     // sends no signal
    bool switchInteractable = true;  // armed now
    Ref<Object> inactiveGO;          // shown while it is armed
    Ref<Object> activeGO;            // shown while it is pressed
    Ref<Object> disabledGO;
    Ref<Object> activateGO, deactivateGO;  // shown when it is pressed, or armed

protected:
    void OnEnabled() override;

private:
    void ShowPressed();
    Routine TriggerAndWait();

    BOOST_DESCRIBE_CLASS(SwitchElementBossSpy, (CellElement),
                         (startActive, switchDisabled, switchInteractable, inactiveGO, activeGO, disabledGO,
                          activateGO, deactivateGO),
                         (), ())
};

}  // namespace quib
