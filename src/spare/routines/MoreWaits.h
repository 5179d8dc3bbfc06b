#pragma once

#include "core/routines/Wait.h"
#include "engine/frame/Time.h"
#include "engine/frame/World.h"

/// The engine's other waits, by the names of the two in Wait.h.
namespace quib::Wait {

using ForStepUpdate = NextStep;
using ForEndOfFrame = EndOfFrame;

inline RealSeconds ForRealSeconds(double seconds) {
    return RealSeconds(seconds);
}
/// Of the game's time, in steps. None at all takes no step.
inline Routine ForFixedSeconds(double seconds) {
    const Time& time = World::Current().time;
    const double until = time.Exact(Clock::Fixed) + seconds - Time::tolerance;
    while (seconds > 0 && time.Exact(Clock::Fixed) < until)
        co_await NextStep();
}

}  // namespace quib::Wait
