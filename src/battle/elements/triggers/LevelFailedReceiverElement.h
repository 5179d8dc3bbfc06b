/*
 * Declares a grid element that reloads the level when a trigger or a death reaches it, provided it
 * has been made active.
 */
#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Restarts the level on a trigger or a death.
class LevelFailedReceiverElement : public DummyElement,
                                   public ISignalRecipient<TriggerSignal>,
                                   public ISignalRecipient<DeathSignal>,
                                   public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    // Unlike a trigger, a death has no initial report to filter out.
    void Receive(DeathSignal&) override { Fail(); }
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<DeathSignal>::OnSenderConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    // While this is false, Fail drops what arrives; nothing is kept for later.
    bool active = false;

private:
    void Fail();
    Routine Restart();

    BOOST_DESCRIBE_CLASS(LevelFailedReceiverElement, (DummyElement), (active), (), ())
};

}  // namespace quib
