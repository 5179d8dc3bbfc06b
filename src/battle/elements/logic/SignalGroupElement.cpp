#include "battle/elements/logic/SignalGroupElement.h"

#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SignalGroupElement)

void SignalGroupElement::OnSenderConnected(ISignalSender<DeathSignal>& sender, bool connected) {
    connected ? senders.push_back(IdentityOf(&sender)) : void(std::erase(senders, IdentityOf(&sender)));
}

void SignalGroupElement::Receive(DeathSignal& signal) {
    std::erase(senders, signal.directSender.Id());
    if (!senders.empty()) return;
    DeathSignal all{{.sender = this}};
    Signals::SendSignal(*this, all);
}

void SignalGroupElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<DeathSignal>(*this);
    needs.Recipient<DeathSignal>(*this);
}

}  // namespace quib
