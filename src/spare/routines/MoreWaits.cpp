/*
 * Reads the world's clocks by a source chosen at runtime and builds waits on them. The unscaled
 * time of the last physics step is derived in LastStep, a part of the world that renews its value
 * at each step. GenericWait is polled against an end time, while the fixed waits are routines that
 * look at the clock before each step; both take their time from GetTimeAsDouble.
 */
#include "spare/routines/MoreWaits.h"

#include <stdexcept>

#include "engine/basics/Time.h"
#include "engine/fields/Enums.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"

namespace quib {

namespace {

/// When the last physics step began, by the unscaled clock.
struct LastStep : WorldPart {
    LastStep() {
        Note();
        World::Current().OnStep.Subscribe(this, &LastStep::Note);
    }
    void Note() {
        const Time& time = World::Current().time;
        // How far the step is behind the frame, converted to unscaled time.
        const double behind = time.Exact(Clock::Scaled) - time.Exact(Clock::Fixed);
        // With scaled time 10.05, fixed time 10.00 and scale 0.5, the step is 0.05 scaled or 0.1
        // unscaled seconds back, so an unscaled clock of 30 gives 29.9. At scale 0 nothing can be
        // converted, and the current time counts.
        unscaled = time.Exact(Clock::Unscaled) - (time.Scale() > 0 ? behind / time.Scale() : 0);
    }
    double unscaled = 0;
};

}  // namespace

static std::string TextOf(TimeSource source) {
    const std::string_view name = NameOf(source);
    return name.empty() ? std::to_string(int(source)) : std::string(name);
}

double GetTimeAsDouble(TimeSource source) {
    const Time& time = World::Current().time;
    switch (source) {
        case TimeSource::Default: return time.Exact(Clock::Scaled);
        case TimeSource::Unscaled: return time.Exact(Clock::Unscaled);
        case TimeSource::Fixed: return time.Exact(Clock::Fixed);
        case TimeSource::FixedUnscaled: {
            auto& last = World::Current().Part<LastStep>();
            // In a pause the stored value stays, so this clock stands still instead of following
            // the unscaled one.
            if (time.Scale() > 0) last.Note();  // there are no steps in a pause
            return last.unscaled;
        }
        case TimeSource::Real: return time.Exact(Clock::Real);
    }
    throw std::invalid_argument("GetTime: Invalid time source '" + TextOf(source) + "'");
}

float GetTime(TimeSource source) {
    return float(GetTimeAsDouble(source));
}

float GetDeltaTime(TimeSource source) {
    const Time& time = World::Current().time;
    if (source == TimeSource::Default) return time.ExactDelta(Clock::Scaled);
    if (source == TimeSource::Unscaled) return time.ExactDelta(Clock::Unscaled);
    if (source == TimeSource::Fixed) return Time::stepSeconds;
    // At scale 0.5 a step takes twice its length in unscaled time. A pause returns the plain
    // length rather than dividing by zero.
    if (source == TimeSource::FixedUnscaled) return Time::stepSeconds / (time.Scale() > 0 ? time.Scale() : 1);
    throw std::invalid_argument("GetTime: Invalid delta time source '" + TextOf(source) + "'");
}

GenericWait::GenericWait(double seconds, TimeSource timeSource) : timeSource(timeSource), waitTime(seconds) {
    Check(seconds >= 0, "Wait time cannot be negative");
    GetTime(timeSource);  // throws for an invalid one
}

bool GenericWait::IsOver() {
    const double now = GetTimeAsDouble(timeSource);
    // The first poll sets the end time. Resetting it to -1 below lets the same object be awaited
    // again with its full duration.
    if (waitUntilTime < 0) waitUntilTime = now + waitTime;
    if (now < waitUntilTime - Time::tolerance) return false;
    waitUntilTime = -1;
    return true;
}

static Routine WaitInSteps(double seconds, TimeSource source) {
    const double until = GetTimeAsDouble(source) + seconds - Time::tolerance;
    while (GetTimeAsDouble(source) < until)
        co_await NextStep();
}

}  // namespace quib

namespace engine {

Routine Wait::ForFixedSeconds(double seconds) {
    return quib::WaitInSteps(seconds, quib::TimeSource::Fixed);
}

Routine Wait::ForFixedUnscaledSeconds(double seconds) {
    return quib::WaitInSteps(seconds, quib::TimeSource::FixedUnscaled);
}

}  // namespace engine
