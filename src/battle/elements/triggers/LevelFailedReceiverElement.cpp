/*
 * Reloads the running level when a signal says the player has failed. Both kinds of signal lead to
 * Fail, which tests whether a restart is possible and starts Restart.
 */
#include "battle/elements/triggers/LevelFailedReceiverElement.h"

#include "battle/flow/Battleground.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(LevelFailedReceiverElement)

void LevelFailedReceiverElement::Receive(TriggerSignal& signal) {
    // The report a switch makes when the level begins is skipped; otherwise each reload could set
    // off the next one.
    if (!signal.initial) Fail();
}

void LevelFailedReceiverElement::Fail() {
    Battleground& battle = Battleground::Current();
    if (!active || battle.IsLevelEnding()) return;
    if (!Check(battle.Level(), "Cannot reload level, Battleground.Main.Level not set.")) return;
    LogInfo("Failed level!");
    Start(Restart());
}

/// A switch may trigger this while the phase changes, when no level can end.
Routine LevelFailedReceiverElement::Restart() {
    co_await NextFrame();
    Battleground& battle = Battleground::Current();
    // Tested again, since the level may have begun to end during the frame of waiting.
    if (battle.Level() && !battle.IsLevelEnding()) battle.LoadLevel(*battle.Level());
}

void LevelFailedReceiverElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal, DeathSignal>(*this);
}

}  // namespace quib
