#pragma once

#include "battle/grid/attacks/AttackReactions.h"
#include "battle/grid/signals/GridSignal.h"

namespace quib {

/// On or off: from switches, triggers and what computes with them.
///
///     TriggerSignal signal{{.sender = this}, isOn};
///     signal.canWaitOnCoroutines = true;
///     Signals::SendSignal(*this, signal);
///     co_await AwaitIfAny(signal.SenderWaitCoroutine());
struct TriggerSignal : GridSignal {
    bool value = false;
    bool stateless = false;  // a mere pulse, always with the value true: recipients with a state toggle it
    bool initial = false;    // says how things are to somebody who was just connected; nothing has changed
    bool canWaitOnCoroutines = false;  // the sender will wait for what recipients add

    /// For recipients: a camera that looks there, somebody who speaks. False if the sender won't wait.
    bool WaitOnCoroutine(RoutineHandle routine) {
        if (!routine || !canWaitOnCoroutines) return false;
        reactions.Add(std::move(routine));
        return true;
    }
    /// Waits for all of them, in the order in which they were added. None if there are none.
    Routine SenderWaitCoroutine() { return reactions.AttackerWaitCoroutine(); }

    AttackReactions reactions{};
};

}  // namespace quib
