#include "battle/elements/triggers/InvisibleDialogueTrigger.h"

#include "battle/elements/ControlsInHand.h"
#include "battle/elements/HandsFree.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "game/flow/DialoguePlayer.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(InvisibleDialogueTrigger)

void InvisibleDialogueTrigger::Receive(TriggerSignal& signal) {
    if (!signal.value && !signal.stateless) return;
    const DialogueReference& chosen = dialogue.Choose(ControlsTaught());
    const GameSave* save = SaveKeeper::Current().Save();
    if (skipIfAlreadyPlayed && chosen.IsSet() && save && save->HasDialogBeenPlayed(chosen)) return;
    if (waitForDialogEnd && signal.canWaitOnCoroutines) {
        signal.WaitOnCoroutine(Start(Speak()));
    } else if (playAtEndOfPlayerResolution) {
        Battle().OnAfterPlayerResolution.Unsubscribe(this, &InvisibleDialogueTrigger::SpeakAfterResolution);
        WhileOnGrid(Battle().OnAfterPlayerResolution, &InvisibleDialogueTrigger::SpeakAfterResolution);
    } else {
        Start(Speak());
    }
}

void InvisibleDialogueTrigger::Receive(DeathSignal&) {
    if (waitForDialogEnd)
        Battle().QueueCoroutine(Speak());
    else
        Start(Speak());
}

Routine InvisibleDialogueTrigger::Speak() {
    if (std::exchange(hasSpoken, true) && triggerOnce) co_return;
    co_await HandsFree();
    co_await AwaitIfAny(PlayDialogue(dialogue.Choose(ControlsTaught()), DialoguePlayer::Skip::Allowed));
    if (triggerOnce) Owner().Destroy();
}

Routine InvisibleDialogueTrigger::SpeakAfterResolution() {
    Battle().OnAfterPlayerResolution.Unsubscribe(this, &InvisibleDialogueTrigger::SpeakAfterResolution);
    return Speak();
}

void InvisibleDialogueTrigger::TellNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal, DeathSignal>(*this);
    needs.That(dialogue.Choose(ControlsTaught()).IsSet(), "it has no dialogue");
}

}  // namespace quib
