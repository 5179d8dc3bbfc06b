#pragma once

#include <boost/describe/class.hpp>
#include <cmath>
#include <numbers>

#include "core/math/Range.h"
#include "engine/basics/Time.h"
#include "engine/frame/World.h"

namespace quib {

/// A value that oscillates as a sine wave.
class Wave {
public:
    float period = 1;        // seconds from one extreme to the other
    float periodOffset = 0;  // as a fraction of a full cycle
    float amplitude = 1;
    float amplitudeOffset = 0;  // as a multiple of the amplitude

    float ValueAt(float time) const {
        constexpr float half = std::numbers::pi_v<float>;
        return amplitude * (amplitudeOffset + std::sin(time * half / period + 2 * half * periodOffset));
    }
    Range AmplitudeRange() const {
        return {(amplitudeOffset - 1) * amplitude, (amplitudeOffset + 1) * amplitude};
    }

    /// Advances only once per frame, however often it is called.
    float Next() { return Next(World::Current().time.Delta()); }
    float Next(float seconds) {
        const uint32_t frame = World::Current().time.Frame();
        if (currentFrame != frame) currentTime += seconds;
        currentFrame = frame;
        return ValueAt(currentTime);
    }
    float CurrentTime() const { return currentTime; }
    void SetCurrentTime(float value) {
        currentTime = value;
        currentFrame = World::Current().time.Frame();
    }

private:
    float currentTime = 0;
    uint32_t currentFrame = 0;

    BOOST_DESCRIBE_CLASS(Wave, (), (period, periodOffset, amplitude, amplitudeOffset), (), ())
};

}  // namespace quib
