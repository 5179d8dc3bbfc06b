#pragma once

#include <algorithm>
#include <cmath>
#include <vector>

namespace engine {

/// Perceived loudness after ITU-R BS.1770: the game's music is at -20. Takes interleaved stereo, and returns
/// the level of each 0.4 s window, one every 0.1 s.
inline std::vector<float> Loudness(const std::vector<float>& heard, int rate = 44100) {
    struct Filter {
        double b0, b1, b2, a1, a2, last[2][2] = {};  // for each channel
        double operator()(int side, double x) {
            auto& [one, two] = last[side];
            const double y = b0 * x + one;
            one = b1 * x - a1 * y + two;
            two = b2 * x - a2 * y;
            return y;
        }
    };
    // The acoustic effect of the head.
    Filter head{1.53084123, -2.6509799952, 1.1690790799, -1.6636551133, 0.7125954281};
    // Removes inaudible bass.
    Filter low{1, -2, 1, -1.9891696736, 0.989199035787};
    std::vector<double> total{0};
    for (size_t i = 0; i + 1 < heard.size(); i += 2) {
        double power = 0;
        for (int side : {0, 1})
            power += std::pow(low(side, head(side, heard[i + side])), 2);
        total.push_back(total.back() + power);
    }
    std::vector<float> levels;
    const size_t window = size_t(rate * 4 / 10), step = size_t(rate / 10);
    for (size_t from = 0; from + window < total.size(); from += step)
        levels.push_back(
            float(-0.691 + 10 * std::log10((total[from + window] - total[from]) / double(window) + 1e-12)));
    return levels;
}

/// The loudest moment of all.
inline float Loudest(const std::vector<float>& levels) {
    return levels.empty() ? -120 : std::ranges::max(levels);
}

}  // namespace engine
