#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

/// Controls the current dialogue by trigger, for example to continue it when the hero has opened the door it
/// is about.
class DialogueTriggerMethodElement : public DummyElement,
                                     public ISignalRecipient<TriggerSignal>,
                                     public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    void ReportNeeds(LevelNeeds& needs) const override;

    bool triggerOnce = true;
    DialoguePlayer::PlayerAction dialogMethodToCall = DialoguePlayer::PlayerAction::ContinueDialogue;

private:
    BOOST_DESCRIBE_CLASS(DialogueTriggerMethodElement, (DummyElement), (triggerOnce, dialogMethodToCall), (),
                         ())
};

}  // namespace quib
