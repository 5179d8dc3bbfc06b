#pragma once

#include "battle/grid/attacks/AttackReactions.h"
#include "battle/grid/signals/GridSignal.h"

namespace quib {

/// On or off, sent by switches, triggers and logic elements.
///
///     TriggerSignal signal{{.sender = this}, isOn};
///     signal.canWaitOnCoroutines = true;
///     Signals::SendSignal(*this, signal);
///     co_await AwaitIfAny(signal.SenderWaitCoroutine());
struct TriggerSignal : GridSignal {
    bool value = false;
    bool stateless = false;  // a mere pulse, always with value true; recipients with a state toggle it
    bool initial = false;    // reports the state to a new recipient; nothing has changed
    bool canWaitOnCoroutines = false;  // the sender will wait for the routines that recipients add

    /// Lets a recipient delay the sender, as for a camera move or a dialogue. False if it won't wait.
    bool WaitOnCoroutine(RoutineHandle routine) {
        if (!routine || !canWaitOnCoroutines) return false;
        reactions.Add(std::move(routine));
        return true;
    }
    /// Waits for all added routines, in order. Empty if there are none.
    Routine SenderWaitCoroutine() { return reactions.AttackerWaitCoroutine(); }

    AttackReactions reactions{};
};

}  // namespace quib
