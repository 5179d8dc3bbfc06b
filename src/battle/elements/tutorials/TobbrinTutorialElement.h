#pragma once

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// A guest whom the player has to find by moving the camera. Sends a trigger when he has been on the screen
/// long enough. Some time after it has received a trigger, an icon at the edge shows the way.
class TobbrinTutorialElement : public MovingElement,
                               public ISignalRecipient<TriggerSignal>,
                               public ISignalSender<TriggerSignal>,
                               public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalSender<TriggerSignal>::OnRecipientConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    float detectionBorderMm = 0;   // how far from the edge of the screen he has to be
    float detectionDelay = 0;      // seconds
    float outScreenIconDelay = 0;  // seconds

protected:
    void OnFrame() override;
    void OnWillRemoveFromGrid() override;

private:
    bool IsOnScreen() const;

    std::optional<double> detectionStart, activationTime;
    bool hasBeenSeen = false;

    BOOST_DESCRIBE_CLASS(TobbrinTutorialElement, (MovingElement),
                         (detectionBorderMm, detectionDelay, outScreenIconDelay), (), ())
};

}  // namespace quib
