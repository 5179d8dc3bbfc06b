/*
 * Declares a relay between two kinds of signal, which remembers nothing from one trigger to the
 * next.
 */
#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Enables or disables the linked switches on a trigger.
class EnableSwitchElement : public DummyElement,
                            public ISignalRecipient<TriggerSignal>,
                            public ISignalSender<EnableSwitchSignal>,
                            public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    void ReportNeeds(LevelNeeds& needs) const override;

    // What the switches are told: true enables them, false disables them. It doesn't depend on the
    // value of the trigger.
    bool enableSwitch = false;

private:
    BOOST_DESCRIBE_CLASS(EnableSwitchElement, (DummyElement), (enableSwitch), (), ())
};

}  // namespace quib
