#include "spare/routines/MoreWaits.h"

#include <stdexcept>

#include "engine/basics/Time.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"

namespace quib {

static bool IsFixed(TimeSource source) {
    return source == TimeSource::Fixed || source == TimeSource::FixedUnscaled;
}

double GetTime(TimeSource source) {
    const Time& time = World::Current().time;
    switch (source) {
        case TimeSource::Default: return time.Exact(Clock::Scaled);
        case TimeSource::Unscaled: return time.Exact(Clock::Unscaled);
        case TimeSource::Fixed: return time.Exact(Clock::Fixed);
        case TimeSource::FixedUnscaled: {
            // How far the last step is behind the frame, converted to unscaled time.
            const double behind = time.Exact(Clock::Scaled) - time.Exact(Clock::Fixed);
            return time.Exact(Clock::Unscaled) - (time.Scale() > 0 ? behind / time.Scale() : 0);
        }
        case TimeSource::Real: return time.Exact(Clock::Real);
    }
    throw std::invalid_argument("GetTime: Invalid time source '" + std::to_string(int(source)) + "'");
}

double GetDeltaTime(TimeSource source) {
    const Time& time = World::Current().time;
    if (source == TimeSource::Default) return time.ExactDelta(Clock::Scaled);
    if (source == TimeSource::Unscaled) return time.ExactDelta(Clock::Unscaled);
    if (source == TimeSource::Fixed) return Time::stepSeconds;
    if (source == TimeSource::FixedUnscaled && time.Scale() > 0) return Time::stepSeconds / time.Scale();
    throw std::invalid_argument("GetTime: Invalid delta time source '" + std::to_string(int(source)) + "'");
}

}  // namespace quib

namespace engine {

Routine Wait::ForSeconds(double seconds, quib::TimeSource source) {
    Check(seconds >= 0, "Wait time cannot be negative");
    const double until = GetTime(source) + seconds - Time::tolerance;
    while (seconds > 0 && GetTime(source) < until)
        if (IsFixed(source))
            co_await NextStep();
        else
            co_await NextFrame();
}

}  // namespace engine
