/*
 * Samples a pattern's curves at fixed intervals and joins equal neighbouring samples into steps,
 * each with a duration and an amplitude. Add fills both lists together, so they keep the same
 * length.
 */
#include "input/haptics/AndroidVibration.h"

#include <algorithm>
#include <cmath>

#include "input/haptics/RumblePattern.h"

namespace quib {

// A phone has one motor here, so the stronger of the two frequency bands counts. `time` is a
// fraction of the duration, from 0 to 1.
static float StrengthAt(const RumblePattern& pattern, float time) {
    return pattern.Evaluate(pattern.strengthFactor, time) *
           std::max(pattern.Evaluate(pattern.lowFrequencyStrength, time),
                    pattern.Evaluate(pattern.highFrequencyStrength, time));
}

AndroidVibration AndroidVibration::From(const RumblePattern& pattern) {
    constexpr float eventInterval = 0.005f;
    constexpr int silentMilliseconds = 4;  // at the beginning and the end

    AndroidVibration vibration;
    vibration.Add(silentMilliseconds, 0);
    float strength = StrengthAt(pattern, 0);
    float start = 0;
    // A duration of 0 skips the loop, which also avoids dividing by it, and leaves just the two
    // silent steps.
    for (float time = 0; time <= pattern.duration && pattern.duration > 0; time += eventInterval) {
        const float now = StrengthAt(pattern, time / pattern.duration);
        if (now == strength) continue;
        // The step that ends here has the previous strength; the new one is added at the next
        // change or after the loop.
        vibration.AddSeconds(time - start, strength);
        strength = now;
        start = time;
    }
    if (start < pattern.duration) vibration.AddSeconds(pattern.duration - start, strength);
    vibration.Add(silentMilliseconds, 0);
    return vibration;
}

void AndroidVibration::AddSeconds(float seconds, float strength) {
    // Fractions are cut off: strength 0.5 gives 127.
    Add(int64_t(double(seconds) * 1000), int(std::clamp(strength, 0.0f, 1.0f) * 255));
}

void AndroidVibration::Add(int64_t milliseconds, int amplitude) {
    timings.push_back(milliseconds);
    amplitudes.push_back(amplitude);
}

std::vector<int> AndroidVibration::AdjustedAmplitudes(float factor) const {
    std::vector<int> adjusted;
    // An amplitude of 200 with factor 1.5 is limited to 255; 127 with 0.5 gives 63.5, rounded to
    // 64.
    for (int amplitude : amplitudes)
        adjusted.push_back(int(std::nearbyint(std::clamp(float(amplitude) * factor, 0.0f, 255.0f))));
    return adjusted;
}

}  // namespace quib
