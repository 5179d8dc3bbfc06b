#pragma once

#include <vector>

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/GridSignal.h"

namespace quib {

/// Reports a death when everything linked to it has died.
class SignalGroupElement : public DummyElement,
                           public ISignalRecipient<DeathSignal>,
                           public ISignalSender<DeathSignal>,
                           public IHasNeeds {
public:
    void Receive(DeathSignal& signal) override;
    void OnSenderConnected(ISignalSender<DeathSignal>& sender, bool connected) override;
    void ReportNeeds(LevelNeeds& needs) const override;

private:
    std::vector<Identity> senders;

    BOOST_DESCRIBE_CLASS(SignalGroupElement, (DummyElement), (), (), ())
};

}  // namespace quib
