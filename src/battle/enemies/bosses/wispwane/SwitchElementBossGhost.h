#pragma once

#include <tuple>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/ISwitch.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "engine/objects/Object.h"

namespace quib {

/// A bell for Wispwane. A blow makes it ring at the end of the heroes' turn, once. `false` lets it ring
/// again, `true` puts it out of order for good.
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
    /// The next blow rings it.
    bool IsArmed() const { return !switchDisabled && switchInteractable; }
    bool ShouldShowTargetMark(const CellMark&) const override { return IsArmed(); }
    void TellNeeds(LevelNeeds& needs) const override;

    Ref<Object> inactiveObject, deactivateObject, activeObject, activateObject, disabledObject;

protected:
    void OnEnabled() override;
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

private:
    /// Answers with what those who are connected take their time for, or none. It is under way already.
    Routine Trigger(bool value);
    Routine TriggerAndWait();

    bool switchValue = false;
    bool switchDisabled = false;
    bool switchInteractable = true;  // it hasn't been rung

    BOOST_DESCRIBE_CLASS(SwitchElementBossGhost, (CellElement),
                         (inactiveObject, deactivateObject, activeObject, activateObject, disabledObject), (),
                         ())
};

}  // namespace quib
