/*
 * Stores each trigger and sends it on with the value flipped, keeping its sender and flags.
 */
#include "battle/elements/logic/InverterElement.h"

#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(InverterElement)

void InverterElement::Receive(TriggerSignal& signal) {
    // Stored before sending, because SendInverted reads only `last`, also when a recipient
    // connects later.
    last = {signal.sender, signal.value, signal.stateless, signal.initial};
    SendInverted();
}

void InverterElement::SendInverted() {
    TriggerSignal inverted{{.sender = last->sender}, !last->value, last->stateless, last->initial};
    Signals::SendSignal(*this, inverted);
}

/// Sends the last value again, to all recipients.
void InverterElement::OnRecipientConnected(ISignalRecipient<TriggerSignal>&, bool connected) {
    // Before the first trigger there is nothing to repeat.
    if (connected && last) SendInverted();
}

void InverterElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal>(*this);
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
