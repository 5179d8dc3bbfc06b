#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

/// The game's clocks, for files that refer to one. The fixed ones advance only with physics steps.
enum class TimeSource { Default, Unscaled, Fixed, FixedUnscaled, Real };
BOOST_DESCRIBE_ENUM(TimeSource, Default, Unscaled, Fixed, FixedUnscaled, Real)

float GetTime(TimeSource source);
double GetTimeAsDouble(TimeSource source);
/// The duration of the current frame or step. Throws for the real clock, which has neither.
float GetDeltaTime(TimeSource source);

/// A wait by a clock chosen at runtime. Its time begins when it is awaited, and again whenever it is awaited
/// again. 0 seconds take no frame.
class GenericWait : public Awaitable {
public:
    GenericWait(double seconds, TimeSource timeSource);
    bool IsOver() override;

private:
    TimeSource timeSource;
    double waitTime;
    double waitUntilTime = -1;  // negative until it is awaited
};

}  // namespace quib

namespace engine::Wait {

using ForStepUpdate = NextStep;
using ForEndOfFrame = EndOfFrame;

inline quib::GenericWait ForSeconds(double seconds, quib::TimeSource source) {
    return {seconds, source};
}

// These end in a physics step.

Routine ForFixedSeconds(double seconds);
Routine ForFixedUnscaledSeconds(double seconds);

}  // namespace engine::Wait
