#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Starts a sound that outlives this element, such as wind or an alarm: with the level, or on a trigger or a
/// death.
class PermanentSoundElement : public DummyElement,
                              public ISignalRecipient<TriggerSignal>,
                              public ISignalRecipient<DeathSignal>,
                              public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    void Receive(DeathSignal&) override { Trigger(); }
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<DeathSignal>::OnSenderConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    Ref<SoundDef> sound;
    bool triggerOnStart = false;

protected:
    void OnAddedToGrid() override;
    void OnWillRemoveFromGrid() override;

private:
    void LevelReady();
    void Trigger();

    BOOST_DESCRIBE_CLASS(PermanentSoundElement, (DummyElement), (sound, triggerOnStart), (), ())
};

}  // namespace quib
