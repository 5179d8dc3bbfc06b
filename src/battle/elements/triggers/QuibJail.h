#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "engine/animation/SpriteClip.h"

namespace quib {

/// Quib sits in it until any trigger frees him. Once it is open, its child "FlipContainer" turns round.
class QuibJail : public DummyElement, public ISignalRecipient<TriggerSignal>, public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    void ReportNeeds(LevelNeeds& needs) const override;

    Ref<SpriteClip> free;  // for the first Animator among its children

private:
    Routine FreeQuib();

    bool receivedInitialSignal = false;

    BOOST_DESCRIBE_CLASS(QuibJail, (DummyElement), (free), (), ())
};

}  // namespace quib
