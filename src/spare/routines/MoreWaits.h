#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

/// The game's clocks, for files that refer to one. The fixed ones advance only with physics steps.
enum class TimeSource { Default, Unscaled, Fixed, FixedUnscaled, Real };
BOOST_DESCRIBE_ENUM(TimeSource, Default, Unscaled, Fixed, FixedUnscaled, Real)

double GetTime(TimeSource source);
/// The duration of the current frame or step. Throws for the real clock, which has neither.
double GetDeltaTime(TimeSource source);

}  // namespace quib

namespace engine::Wait {

using ForStepUpdate = NextStep;
using ForEndOfFrame = EndOfFrame;

/// Waits by a clock chosen at runtime. Returns at once if `seconds` is 0.
Routine ForSeconds(double seconds, quib::TimeSource source);

inline Routine ForFixedSeconds(double seconds) {
    return ForSeconds(seconds, quib::TimeSource::Fixed);
}
inline Routine ForFixedUnscaledSeconds(double seconds) {
    return ForSeconds(seconds, quib::TimeSource::FixedUnscaled);
}

}  // namespace engine::Wait
