#pragma once

#include <boost/describe/class.hpp>
#include <optional>

#include "core/Engine.h"

namespace quib {

/// How strong a shake or a rumble is from its start to its end: it rises, falls to a level, stays there and
/// fades out.
struct Envelope {
    float delay = 0;         // seconds
    float duration = 0;      // seconds, after the delay
    float strength = 0;      // at the highest point
    float sustainLevel = 0;  // relative to the peak; above 1 it rises on to the strength instead of falling
    float attack = 0;        // this and the next ones are parts of the duration
    float decay = 0;
    float release = 0;

    /// None when it is over, and before it begins.
    std::optional<float> Evaluate(float seconds) const;

    struct Instance;
    Instance Start(float startTime) const;

    BOOST_DESCRIBE_CLASS(Envelope, (), (delay, duration, strength, sustainLevel, attack, decay, release), (),
                         ())
};

/// An envelope that began, or will, at some time of a clock.
struct Envelope::Instance {
    /// 0 until it begins, none when it is over.
    std::optional<float> Evaluate(float time) const;

    Envelope envelope;
    float startTime = 0;
};

inline Envelope::Instance Envelope::Start(float startTime) const {
    return {*this, startTime};
}

}  // namespace quib
