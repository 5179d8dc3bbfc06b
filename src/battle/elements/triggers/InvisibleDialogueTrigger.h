/*
 * Describes a trigger that speaks when a signal or a death reaches it, with settings for how often
 * and when.
 */
#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

/// Starts a dialogue on a trigger or a death.
class InvisibleDialogueTrigger : public DummyElement,
                                 public ISignalRecipient<TriggerSignal>,
                                 public ISignalRecipient<DeathSignal>,
                                 public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    void Receive(DeathSignal& signal) override;
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<DeathSignal>::OnSenderConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    // It is destroyed only after the dialogue has ended.
    bool triggerOnce = false;
    InputDialogueReference dialogue;
    // Checked for signals, but not for deaths.
    bool skipIfAlreadyPlayed = false;
    // Wins over playAtEndOfPlayerResolution if the sender can wait. On a death, the dialogue goes
    // into the battle's queue instead.
    bool waitForDialogEnd = false;             // the sender waits, if it can
    bool playAtEndOfPlayerResolution = false;  // instead of in the middle of it

private:
    Routine Speak();
    Routine SpeakAfterResolution();

    // Set when Speak begins, not when it ends, and matters only with triggerOnce.
    bool hasSpoken = false;

    BOOST_DESCRIBE_CLASS(InvisibleDialogueTrigger, (DummyElement),
                         (triggerOnce, dialogue, skipIfAlreadyPlayed, waitForDialogEnd,
                          playAtEndOfPlayerResolution),
                         (), ())
};

}  // namespace quib
