#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/grid/signals/GridSignal.h"

namespace quib {

struct HitpointsDepletedEventArgs;
enum class Phase;

/// An element that can die, if it has hitpoints, and then says so to those who are connected to it. In this
/// order: it is off its cell, its death begins, it sends its DeathSignal. So recipients ask for its
/// DeathCell. Under the DeathLock the last two wait until that is off.
class DyingElement : public CellElement, public ISignalSender<DeathSignal> {
protected:
    void OnEnabled() override;

private:
    void HitpointsDepleted(const HitpointsDepletedEventArgs& depletion);
    void PhaseChanged(Phase from, Phase to);

    BOOST_DESCRIBE_CLASS(DyingElement, (CellElement), (), (), ())
};

}  // namespace quib
