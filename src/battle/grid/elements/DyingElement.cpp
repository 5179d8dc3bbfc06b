#include "battle/grid/elements/DyingElement.h"

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(DyingElement)

void DyingElement::OnEnabled() {
    CellElement::OnEnabled();
    // Also while off the grid, where it may be waiting for its death.
    if (GridBattle* battle = GridBattle::Main())
        WhileEnabled(battle->OnPhaseChanged, &DyingElement::PhaseChanged);
    if (Hitpoints())
        WhileEnabled(Hitpoints()->Container().OnHitpointsDepleted, &DyingElement::HitpointsDepleted);
}

void DyingElement::HitpointsDepleted(const HitpointsDepletedEventArgs& depletion) {
    if (depletion.deathLocked) return;
    DeathSignal signal{{.sender = this}};
    Signals::SendSignal(*this, signal);
    Signals::DisconnectAllRecipients<DeathSignal>(*this);
}

/// Deaths at the end of a level don't count.
void DyingElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelEnd) Signals::DisconnectAllRecipients<DeathSignal>(*this);
}

}  // namespace quib
