#pragma once

#include <boost/describe/class.hpp>
#include <optional>

#include "core/Engine.h"

namespace quib {

/// The strength of a shake or a rumble over time: it rises, falls to a level, stays there and fades out.
struct Envelope {
    float delay = 0;         // seconds
    float duration = 0;      // seconds, after the delay
    float strength = 0;      // at the highest point
    float sustainLevel = 0;  // relative to the peak; above 1 it keeps rising to `strength` instead of falling
    float attack = 0;        // this and the next two are fractions of the duration
    float decay = 0;
    float release = 0;

    /// Nullopt for negative times and when it is over.
    std::optional<float> Evaluate(float seconds) const;

    struct Instance;
    Instance Start(float startTime) const;

    BOOST_DESCRIBE_CLASS(Envelope, (), (delay, duration, strength, sustainLevel, attack, decay, release), (),
                         ())
};

/// An envelope that starts at a certain time of a clock.
struct Envelope::Instance {
    /// 0 until it starts, nullopt when it is over.
    std::optional<float> Evaluate(float time) const;

    Envelope envelope;
    float startTime = 0;
};

inline Envelope::Instance Envelope::Start(float startTime) const {
    return {*this, startTime};
}

}  // namespace quib
