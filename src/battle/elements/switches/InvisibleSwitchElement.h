#pragma once

#include <vector>

#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/ISwitch.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// An invisible switch. It flips when somebody enters its cells.
class InvisibleSwitchElement : public DummyElement,
                               public ISwitch,
                               public ISignalSender<TriggerSignal>,
                               public ISignalRecipient<TriggerSignal>,
                               public ISignalRecipient<ObjectiveEffectSignal>,
                               public IHasNeeds {
public:
    void Switch(bool value) override { Trigger(value, false, false); }
    void Receive(TriggerSignal& signal) override;
    void Receive(ObjectiveEffectSignal& signal) override { Trigger(signal.value, false, false); }
    void OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient, bool connected) override;
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<ObjectiveEffectSignal>::OnSenderConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    // What triggers it.
    bool playerTriggered = false;
    bool enemyTriggered = false;
    bool triggerOnce = false;  // then it is destroyed, with the switches linked to it
    /// It flips at most once, when the phase of its visitors ends. So if monsters push a hero there, it only
    /// flips a turn later, unlike a visible button.
    bool triggerAtEndOfPhase = false;
    bool waitResolution = false;  // at the end of the heroes' turn, which waits for the consequences
    bool instantTrigger = false;  // just before a visitor arrives, who waits for the consequences
    bool initialValue = false;

protected:
    using SentSignal = std::shared_ptr<TriggerSignal>;
    /// Null if nothing has changed.
    virtual SentSignal Trigger(bool newValue, bool initial, bool canWaitOnCoroutines);
    void SendValue(TriggerSignal& signal);
    void DestroySwitches();

    void OnAddedToCell() override;

    std::vector<Ref<ISwitch>> group;
    bool switchValue = false;
    bool delayedValue = false;  // its value at the end of the phase

private:
    bool IsTriggerElement(const CellElement& element) const;
    Routine BeforeElementAdded(Ref<Cell> cell, Ref<CellElement> element);
    void ElementAdded(Cell& cell, CellElement& element);
    void ElementTraverse(Cell& cell, CellElement& element);
    void CheckElementTrigger(const CellElement& element);
    void BeforePhaseChanged(Phase from, Phase to);
    Routine TriggerAndWait();
    Routine WaitAndDestroy(SentSignal signal);

    std::vector<Identity> earlyProcessed;  // visitors who triggered it before they arrived

    BOOST_DESCRIBE_CLASS(InvisibleSwitchElement, (DummyElement),
                         (playerTriggered, enemyTriggered, triggerOnce, triggerAtEndOfPhase, waitResolution,
                          instantTrigger, initialValue),
                         (), ())
};

}  // namespace quib
