#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "engine/animation/SpriteClip.h"

namespace quib {

/// Quib sits in it until a trigger frees him. When it has opened, what is below its child "FlipContainer"
/// turns round.
class QuibJail : public DummyElement, public ISignalRecipient<TriggerSignal>, public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    void TellNeeds(LevelNeeds& needs) const override;

    Ref<SpriteClip> free;  // for the first animator below it

private:
    Routine FreeQuib();

    bool isSetOffAtOnce = false;

    BOOST_DESCRIBE_CLASS(QuibJail, (DummyElement), (free), (), ())
};

}  // namespace quib
