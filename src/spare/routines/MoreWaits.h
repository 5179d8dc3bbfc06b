#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

/// The clocks of the game, for data that names one. Fixed ones stand still between two steps.
enum class TimeSource { Default, Unscaled, Fixed, FixedUnscaled, Real };
BOOST_DESCRIBE_ENUM(TimeSource, Default, Unscaled, Fixed, FixedUnscaled, Real)

double GetTime(TimeSource source);
/// How long the frame or the step takes. The real clock knows neither, and throws.
double GetDeltaTime(TimeSource source);

/// The engine's other waits, by the names of the two in core/routines/Wait.h.
namespace Wait {

using ForStepUpdate = NextStep;
using ForEndOfFrame = EndOfFrame;

/// The clock is chosen while the game runs. Without one it takes no frame, and no step.
Routine ForSeconds(double seconds, TimeSource source);

inline Routine ForRealSeconds(double seconds) {
    return ForSeconds(seconds, TimeSource::Real);
}
inline Routine ForFixedSeconds(double seconds) {
    return ForSeconds(seconds, TimeSource::Fixed);
}
inline Routine ForFixedUnscaledSeconds(double seconds) {
    return ForSeconds(seconds, TimeSource::FixedUnscaled);
}

}  // namespace Wait
}  // namespace quib
