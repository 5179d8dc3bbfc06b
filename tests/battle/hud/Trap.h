#pragma once

#include "battle/elements/hazards/Hazard.h"
#include "battle/flow/Battleground.h"

namespace quib {

/// When the others have their turn it strikes one cell, without a mark.
struct Trap : Tracked {
    Trap(Battleground& battle, CellElement& element, Cell& cell, int damage = 5)
        : element(&element), cell(&cell), damage(damage) {
        battle.OnPhaseChanged.Subscribe(this, &Trap::PhaseChanged);
    }
    void PhaseChanged(Phase, Phase to) {
        if (to == Phase::Enemies) Hazard::StrikeCell(*element, *cell, damage, DamageType::Regular);
    }
    Ref<CellElement> element;
    Ref<Cell> cell;
    int damage;
};

}  // namespace quib
