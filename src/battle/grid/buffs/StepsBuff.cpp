/*
 * Keeps a reserve of steps between 0 and its maximum. Applying, using and refilling go through
 * SetExtraSteps, which clamps and notifies listeners if the value changed.
 */
#include "battle/grid/buffs/StepsBuff.h"

#include <algorithm>

#include "engine/data/Describe.h"

namespace quib {

REGISTER_VALUE(StepsBuffConfig, BuffConfiguration)
REGISTER_COMPONENT(StepsBuff)

ElementBuff* StepsBuffConfig::AddBuff(CellElement& target) const {
    return &AddNewBuff<StepsBuff>(target, *this);
}

void StepsBuff::ApplyBuff() {
    SetExtraSteps(config.extraSteps);
    ElementBuff::ApplyBuff();
}

void StepsBuff::SetExtraSteps(int value, bool animate) {
    value = std::min(std::max(0, value), MaxExtraSteps());
    if (value == extraSteps) return;
    extraSteps = value;
    OnExtraStepsChanged(*this, animate);
}

bool StepsBuff::UseSteps(int steps) {
    // Must come before SetExtraSteps, whose clamp would turn 2 - 3 into 0 and hide the shortage.
    if (steps > extraSteps) return false;
    SetExtraSteps(extraSteps - steps);
    return true;
}

void StepsBuff::Refill(int steps, bool animate) {
    SetExtraSteps(extraSteps + steps, animate);
}

}  // namespace quib
