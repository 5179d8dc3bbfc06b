/*
 * Turns a marker in a dialogue into a TriggerSignal with the value true for its linked recipients.
 * It sends no false afterwards, and ReportNeeds names the recipient it needs.
 */
#include "battle/elements/markers/InvisibleMarkerTriggerElement.h"

#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(InvisibleMarkerTriggerElement)

Routine InvisibleMarkerTriggerElement::MarkerCoroutine() {
    TriggerSignal signal{{.sender = this}, true};
    Signals::SendSignal(*this, signal);
    co_return;
}

void InvisibleMarkerTriggerElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
