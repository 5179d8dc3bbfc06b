#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/grid/signals/GridSignal.h"

namespace quib {

struct HitpointsDepletedEventArgs;
enum class Phase;

/// An element that can die, if it has hitpoints, and then notifies connected recipients. In this order: it
/// leaves its cell, its death begins, it sends its DeathSignal. So recipients have to use its DeathCell.
/// While the DeathLock is on, the last two steps are delayed.
class DyingElement : public CellElement, public ISignalSender<DeathSignal> {
protected:
    void OnEnabled() override;

private:
    void HitpointsDepleted(const HitpointsDepletedEventArgs& depletion);
    void PhaseChanged(Phase from, Phase to);

    BOOST_DESCRIBE_CLASS(DyingElement, (CellElement), (), (), ())
};

}  // namespace quib
