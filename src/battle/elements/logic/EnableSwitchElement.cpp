/*
 * Answers each trigger that turns on with an EnableSwitchSignal, whose value is always the
 * configured one.
 */
#include "battle/elements/logic/EnableSwitchElement.h"

#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(EnableSwitchElement)

void EnableSwitchElement::Receive(TriggerSignal& signal) {
    // Turning off is ignored and doesn't take the earlier order back.
    if (signal.initial || !signal.value) return;
    EnableSwitchSignal enable{{.sender = signal.sender ? signal.sender : Ref<CellElement>(this)},
                              enableSwitch};
    Signals::SendSignal(*this, enable);
}

void EnableSwitchElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal>(*this);
    needs.Recipient<EnableSwitchSignal>(*this);
}

}  // namespace quib
