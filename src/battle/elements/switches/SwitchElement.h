/*
 * Holds the settings and the state of a switch that visits, attacks or signals can change. The
 * public fields are level data, and the trigger type among them decides which handlers are active.
 * The private handlers turn events into calls of Trigger, the one place where switchValue changes.
 * The group is built at run time from the signals of other switches and isn't part of the
 * described data.
 */
#pragma once

#include <vector>

#include "battle/grid/Phase.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/ISwitch.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "engine/objects/Object.h"

namespace quib {

/// A visible switch. Tells the linked elements whether it is on.
class SwitchElement : public CellElement,
                      public ISwitch,
                      public ISignalSender<TriggerSignal>,
                      public ISignalRecipient<TriggerSignal>,
                      public ISignalRecipient<ObjectiveEffectSignal>,
                      public ISignalRecipient<EnableSwitchSignal>,
                      public IHasNeeds {
public:
    enum class TriggerType {
        None = 0,            // only signals change it
        StandingToggle = 1,  // whoever stops there flips it
        StandingButton = 2,  // on if anyone stands there when the heroes' or the monsters' phase ends
        // any attack that isn't ignored flips it, and nobody can walk onto it
        Attack = 3,
        InstantTrigger = 4,  // sends a pulse just before anyone arrives
    };
    BOOST_DESCRIBE_NESTED_ENUM(TriggerType, None, StandingToggle, StandingButton, Attack, InstantTrigger)

    void Switch(bool value) override { Trigger(value, false, false); }
    // The first signal from another stateful switch links the two, and later ones set the value.
    void Receive(TriggerSignal& signal) override;
    void Receive(ObjectiveEffectSignal& signal) override { Trigger(signal.value, false, false); }
    void Receive(EnableSwitchSignal& signal) override;
    // Gives a new recipient the present value, unless the switch is stateless.
    void OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient, bool connected) override;
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<ObjectiveEffectSignal>::OnSenderConnected;
    using ISignalRecipient<EnableSwitchSignal>::OnSenderConnected;

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;
    void ReportNeeds(LevelNeeds& needs) const override;
    // Goes with the target flags, which blocking loses while the switch is disabled.
    bool ShouldShowTargetMark(const CellMark&) const override { return switchEnabled; }

    // Read when it is added to a cell to choose the subscriptions, so a later change doesn't renew
    // them.
    TriggerType trigger = TriggerType::None;
    // An InstantTrigger sets this itself. Stateless and stateful switches can't be linked.
    bool stateless = false;  // has no value, and only sends pulses
    // A StandingButton doesn't start with this value but inverts what it sends if it is true.
    bool initialValue = false;
    // After one use it stays disabled until an EnableSwitchSignal enables it.
    bool disableAfterUse = false;
    bool playerTriggered = true, enemyTriggered = true, cubeTriggered = false;
    // Of inactiveObject, activeObject and disabledObject, ShowState leaves one visible. The other
    // two are effects for the moment of a change.
    Ref<Object> inactiveObject, deactivateObject, activeObject, activateObject, disabledObject;

protected:
    void OnEnabled() override;
    void OnAddedToCell() override;

private:
    using SentSignal = std::shared_ptr<TriggerSignal>;
    /// Null if it had no effect.
    SentSignal Trigger(bool value, bool initial, bool canWaitOnCoroutines);
    SentSignal CreateSignal(bool initial, bool canWaitOnCoroutines);
    void UpdateSwitchEnabled(bool value);
    void ShowState();
    void ShowInstantTrigger();
    bool IsTriggerElement(const CellElement& element) const;
    bool IsNewVisitor(CellElement& element) const;
    void CheckTrigger();
    void BeforePhaseChanged(Phase from, Phase to);
    Routine BeforeElementAdded(Ref<Cell> cell, Ref<CellElement> element);
    void ElementAdded(Cell& cell, CellElement& element);
    void ElementRemoved(Cell& cell, CellElement& element);
    void ForgetLostVisitors();

    bool switchValue = false;
    // While false, Trigger returns null for everything but the initial signal.
    bool switchEnabled = true;
    std::vector<Ref<CellElement>> visitors;  // there now; a StandingToggle forgets those who have counted
    // Linked stateful switches, which are given each new value. Entries may be null by then, so
    // they are checked before use.
    std::vector<Ref<ISwitch>> group;
    // The value of blocking when the switch was enabled as a component, before any use could
    // reduce it.
    Blocking originalBlocking = Blocking::None;

    BOOST_DESCRIBE_CLASS(SwitchElement, (CellElement),
                         (trigger, stateless, initialValue, disableAfterUse, playerTriggered, enemyTriggered,
                          cubeTriggered, inactiveObject, deactivateObject, activeObject, activateObject,
                          disabledObject),
                         (), ())
};

}  // namespace quib
