/*
 * Plays a dialogue on a death, a pulse or a signal that is on. The receivers choose the moment: at
 * once, with the sender waiting, in the battle's queue or after the heroes' resolution. Each way
 * ends in Speak, which waits until the hero is released.
 */
#include "battle/elements/triggers/InvisibleDialogueTrigger.h"

#include "battle/elements/CurrentControls.h"
#include "battle/elements/UntilHeroReleased.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "game/flow/DialoguePlayer.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(InvisibleDialogueTrigger)

void InvisibleDialogueTrigger::Receive(TriggerSignal& signal) {
    if (!signal.value && !signal.stateless) return;
    const DialogueReference& chosen = dialogue.Choose(LessonControls());
    const GameSave* save = SaveKeeper::Current().Save();
    // Without a save or a set dialogue this can't be checked, and it goes on.
    if (skipIfAlreadyPlayed && chosen.IsSet() && save && save->HasDialogBeenPlayed(chosen)) return;
    if (waitForDialogEnd && signal.canWaitOnCoroutines) {
        signal.WaitOnCoroutine(Start(Speak()));
    } else if (playAtEndOfPlayerResolution) {
        // Several signals in one resolution thus lead to one dialogue.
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
    // Marked before the first wait, so a second request during the dialogue ends here if
    // triggerOnce is set.
    if (std::exchange(hasSpoken, true) && triggerOnce) co_return;
    co_await UntilHeroReleased();
    // Chosen afresh, as the controls may have changed during the wait.
    co_await AwaitIfAny(PlayDialogue(dialogue.Choose(LessonControls()), DialoguePlayer::Skip::Allowed));
    if (triggerOnce) Owner().Destroy();
}

Routine InvisibleDialogueTrigger::SpeakAfterResolution() {
    Battle().OnAfterPlayerResolution.Unsubscribe(this, &InvisibleDialogueTrigger::SpeakAfterResolution);
    return Speak();
}

void InvisibleDialogueTrigger::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal, DeathSignal>(*this);
    needs.Require(dialogue.Choose(LessonControls()).IsSet(), "it has no dialogue");
}

}  // namespace quib
