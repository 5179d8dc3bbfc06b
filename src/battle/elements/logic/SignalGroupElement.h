#pragma once

#include <vector>

#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/GridSignal.h"

namespace quib {

/// Reports a death when everything linked to it has died. Elements that vanish without dying stop counting
/// when the player plans again.
class SignalGroupElement : public DummyElement,
                           public ISignalRecipient<DeathSignal>,
                           public ISignalSender<DeathSignal>,
                           public IHasNeeds {
public:
    void Receive(DeathSignal& signal) override;
    void OnSenderConnected(ISignalSender<DeathSignal>& sender, bool connected) override;
    void ReportNeeds(LevelNeeds& needs) const override;

protected:
    void OnAddedToGrid() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void Report();

    std::vector<Ref<ISignalSender<DeathSignal>>> senders;

    BOOST_DESCRIBE_CLASS(SignalGroupElement, (DummyElement), (), (), ())
};

}  // namespace quib
