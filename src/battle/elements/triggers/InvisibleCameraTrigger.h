#pragma once

#include <memory>
#include <variant>
#include <vector>

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Moves the camera here before it passes a signal on, so the player sees the door that a switch opens.
/// Signals that arrive while it waits for its place in the turn share one camera move.
class InvisibleCameraTrigger : public DummyElement,
                               public ISignalRecipient<TriggerSignal>,
                               public ISignalSender<TriggerSignal>,
                               public ISignalRecipient<DeathSignal>,
                               public ISignalSender<DeathSignal>,
                               public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    void Receive(DeathSignal& signal) override;
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<DeathSignal>::OnSenderConnected;
    using ISignalSender<TriggerSignal>::OnRecipientConnected;
    using ISignalSender<DeathSignal>::OnRecipientConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    // In seconds.
    float signalForwardingDelay = 0.7f;  // after the camera starts to move
    float moveDuration = 0.7f;
    float waitAfterMove = 0.7f;
    bool changeZoom = false;
    float endZoomOrthoSize = 12;
    bool triggerOnce = false;  // later signals pass at once

private:
    using Signal = std::variant<std::shared_ptr<TriggerSignal>, DeathSignal>;

    bool MustLook() const { return !(triggerOnce && hasBeenTriggeredOnce); }
    void Queue(Signal signal);
    Routine LookAndForward();

    std::vector<Signal> queuedSignals;
    int queuedNumber = 0;  // of the camera move in the battle's queue
    bool hasBeenTriggeredOnce = false;

    BOOST_DESCRIBE_CLASS(InvisibleCameraTrigger, (DummyElement),
                         (signalForwardingDelay, moveDuration, waitAfterMove, changeZoom, endZoomOrthoSize,
                          triggerOnce),
                         (), ())
};

}  // namespace quib
