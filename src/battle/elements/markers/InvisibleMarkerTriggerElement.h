#pragma once

#include "battle/elements/markers/DialogueMarkerElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// A line of a dialogue opens a door, or sets off whatever else is linked to this.
class InvisibleMarkerTriggerElement : public DialogueMarkerElement,
                                      public ISignalSender<TriggerSignal>,
                                      public IHasNeeds {
public:
    Routine MarkerCoroutine() override;
    void TellNeeds(LevelNeeds& needs) const override;

private:
    BOOST_DESCRIBE_CLASS(InvisibleMarkerTriggerElement, (DialogueMarkerElement), (), (), ())
};

}  // namespace quib
