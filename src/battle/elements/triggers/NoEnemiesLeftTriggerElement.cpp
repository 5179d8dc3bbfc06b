/*
 * Looks for remaining enemies at two points of a turn and sends a trigger if none that counts is
 * left. It listens from the time it is put in a cell, and keeps no record of having sent.
 */
#include "battle/elements/triggers/NoEnemiesLeftTriggerElement.h"

#include "battle/flow/Battleground.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(NoEnemiesLeftTriggerElement)

void NoEnemiesLeftTriggerElement::OnAddedToCell() {
    DummyElement::OnAddedToCell();
    WhileInCell(Battle().OnPhaseChanged, &NoEnemiesLeftTriggerElement::PhaseChanged);
    WhileInCell(Battle().OnAfterPlayerResolution, &NoEnemiesLeftTriggerElement::AfterPlayerResolution);
}

void NoEnemiesLeftTriggerElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::PlayerPlanification) CheckEnemiesLeft();
}

Routine NoEnemiesLeftTriggerElement::AfterPlayerResolution() {
    CheckEnemiesLeft();
    // The check is done at once, so there is nothing to wait for.
    return {};
}

void NoEnemiesLeftTriggerElement::CheckEnemiesLeft() {
    if (Battleground::Current().AnyEnemiesLeft(ignoreMinions, ignoreSpawners)) return;
    // The value is always true, so recipients aren't told when enemies appear again.
    TriggerSignal signal{{.sender = this}, true};
    Signals::SendSignal(*this, signal);
}

void NoEnemiesLeftTriggerElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
