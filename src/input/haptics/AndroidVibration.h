#pragma once

#include <cstdint>
#include <vector>

namespace quib {

class RumblePattern;

/// A pattern in the format of phones: a series of steps with constant strength.
struct AndroidVibration {
    static AndroidVibration From(const RumblePattern& pattern);

    /// Scaled amplitudes, clamped to 255.
    std::vector<int> AdjustedAmplitudes(float factor) const;

    std::vector<int64_t> timings;  // milliseconds
    std::vector<int> amplitudes;   // 0 to 255

private:
    void Add(int64_t milliseconds, int amplitude);
    void AddSeconds(float seconds, float strength);
};

}  // namespace quib
