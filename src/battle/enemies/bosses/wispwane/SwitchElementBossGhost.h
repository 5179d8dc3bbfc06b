#pragma once

#include <tuple>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/ISwitch.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "engine/objects/Object.h"

namespace quib {

/// One of Wispwane's bells. A blow makes it ring once, at the end of the heroes' turn. The signal `false`
/// arms it again, `true` disables it for good.
class SwitchElementBossGhost : public CellElement,
                               public ISwitch,
                               public ISignalSender<TriggerSignal>,
                               public ISignalRecipient<TriggerSignal>,
                               public IHasNeeds {
public:
    void Switch(bool value) override { std::ignore = Trigger(value); }
    void Receive(TriggerSignal& signal) override;

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override {
        return GridTraversal::ImpassableCost;
    }
    /// Whether the next blow rings it.
    bool IsArmed() const { return !switchDisabled && switchInteractable; }
    bool ShouldShowTargetMark(const CellMark&) const override { return IsArmed(); }
    void ReportNeeds(LevelNeeds& needs) const override;

    Ref<Object> inactiveGO, deactivateGO, activeGO, activateGO, disabledGO;

protected:
    void OnEnabled() override;
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

private:
    /// Returns a routine that waits for the recipients' reactions, which have already started. Empty if there
    /// are none.
    Routine Trigger(bool value);
    Routine TriggerAndWait();

    bool switchValue = false;
    bool switchDisabled = false;
    bool switchInteractable = true;  // it hasn't been rung

    BOOST_DESCRIBE_CLASS(SwitchElementBossGhost, (CellElement),
                         (inactiveGO, deactivateGO, activeGO, activateGO, disabledGO), (), ())
};

}  // namespace quib
