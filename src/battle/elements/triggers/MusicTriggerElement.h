/*
 * Declares a grid element that requests a change of music. A trigger and a death each have their
 * own Receive, and both lead to Trigger, which hands the two fields below to the director.
 */
#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "game/catalog/MusicType.h"

namespace quib {

/// Changes the music on a trigger or a death.
class MusicTriggerElement : public DummyElement,
                            public ISignalRecipient<TriggerSignal>,
                            public ISignalRecipient<DeathSignal>,
                            public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    // A death has no value to test, so it goes straight on.
    void Receive(DeathSignal&) override { Trigger(); }
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<DeathSignal>::OnSenderConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    // Passed on as it is; Trigger makes no exception for None.
    MusicType musicType = MusicType::None;
    bool immediate = false;  // otherwise when the current piece starts over

private:
    void Trigger();

    BOOST_DESCRIBE_CLASS(MusicTriggerElement, (DummyElement), (musicType, immediate), (), ())
};

}  // namespace quib
