#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"

/// The two everyday waits. The engine's Waits.h has the others: a frame, a step, a condition.
namespace quib::Wait {

/// Waits in the game's time, which may be slowed or stopped. Takes at least one frame.
inline Seconds ForSeconds(double seconds) {
    return Seconds(seconds);
}

/// Also passes while the game is paused. 0 seconds take no frame.
Routine ForUnscaledSeconds(double seconds);

}  // namespace quib::Wait
