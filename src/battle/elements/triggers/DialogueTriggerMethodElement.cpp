/*
 * Passes a chosen action to the dialogue player, if there is one, on any signal that isn't
 * initial, on or off alike.
 */
#include "battle/elements/triggers/DialogueTriggerMethodElement.h"

#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(DialogueTriggerMethodElement)

void DialogueTriggerMethodElement::Receive(TriggerSignal& signal) {
    // Otherwise connecting a sender could already use it up.
    if (signal.initial) return;
    if (auto* dialogues = DialoguePlayer::Main()) dialogues->Do(dialogMethodToCall);
    if (triggerOnce) Owner().Destroy();
}

void DialogueTriggerMethodElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal>(*this);
}

}  // namespace quib
