/*
 * Hands a switch's signal to the main boss and lets the sender wait for his reaction, if he has
 * one.
 */
#include "battle/enemies/bosses/signals/BossSignalTransmitterElement.h"

#include "battle/enemies/bosses/BossElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(BossSignalTransmitterElement)

void BossSignalTransmitterElement::Receive(TriggerSignal& signal) {
    // Initial signals are dropped, just as when no boss exists.
    BossElement* boss = signal.initial ? nullptr : BossElement::Main();
    if (!boss) return;
    if (Routine reaction = boss->ReceiveTrigger(signal.value, signal.sender))
        signal.WaitOnCoroutine(Start(std::move(reaction)));
}

}  // namespace quib
