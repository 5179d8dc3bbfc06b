/*
 * Keeps a list of the living senders linked to it and sends one death signal of its own when the
 * last entry goes, either by a death or by the cleanup before planning.
 */
#include "battle/elements/logic/SignalGroupElement.h"

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SignalGroupElement)

void SignalGroupElement::OnAddedToGrid() {
    DummyElement::OnAddedToGrid();
    WhileOnGrid(Battle().OnPhaseChanged, &SignalGroupElement::PhaseChanged);
}

void SignalGroupElement::PhaseChanged(Phase, Phase to) {
    // Reports only if this cleanup removed somebody, so a group that was already empty stays
    // silent in later rounds.
    if (to == Phase::PlayerPlanification && std::erase(senders, nullptr) > 0 && senders.empty()) Report();
}

void SignalGroupElement::OnSenderConnected(ISignalSender<DeathSignal>& sender, bool connected) {
    connected ? senders.push_back(&sender) : void(std::erase(senders, &sender));
}

void SignalGroupElement::Receive(DeathSignal& signal) {
    // Drops vanished senders along with the dead one, so they can't hold up the report.
    std::erase_if(senders,
                  [&](const auto& sender) { return !sender || sender.Id() == signal.directSender.Id(); });
    if (senders.empty()) Report();
}

void SignalGroupElement::Report() {
    DeathSignal all{{.sender = this}};
    Signals::SendSignal(*this, all);
}

void SignalGroupElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<DeathSignal>(*this);
    needs.Recipient<DeathSignal>(*this);
}

}  // namespace quib
