/*
 * Declares a relay that flips triggers and remembers the last one, so that recipients who connect
 * later learn the current state.
 */
#pragma once

#include <optional>

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Passes triggers on with the opposite value.
class InverterElement : public DummyElement,
                        public ISignalRecipient<TriggerSignal>,
                        public ISignalSender<TriggerSignal>,
                        public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    void OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient, bool connected) override;
    void ReportNeeds(LevelNeeds& needs) const override;

private:
    // The parts of a signal needed to send it again, with the value as it came, not yet inverted.
    struct Received {
        Ref<CellElement> sender;
        bool value, stateless, initial;
    };
    void SendInverted();

    // Empty until the first trigger comes. SendInverted must not be called before.
    std::optional<Received> last;

    BOOST_DESCRIBE_CLASS(InverterElement, (DummyElement), (), (), ())
};

}  // namespace quib
