#pragma once

#include "battle/elements/markers/DialogueMarkerElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Lets a line of dialogue open a door, or trigger whatever else is linked to this.
class InvisibleMarkerTriggerElement : public DialogueMarkerElement,
                                      public ISignalSender<TriggerSignal>,
                                      public IHasNeeds {
public:
    Routine MarkerCoroutine() override;
    void ReportNeeds(LevelNeeds& needs) const override;

private:
    BOOST_DESCRIBE_CLASS(InvisibleMarkerTriggerElement, (DialogueMarkerElement), (), (), ())
};

}  // namespace quib
