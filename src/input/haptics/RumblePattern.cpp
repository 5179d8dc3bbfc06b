/*
 * Samples the curves of a pattern, limits its duration on loading, and lets it run as an effect by
 * passing itself to Rumbler.
 */
#include "input/haptics/RumblePattern.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_ASSET(RumblePattern)
REGISTER_ASSET(SwitchBinaryVibration)

float RumblePattern::Evaluate(const Curve& curve, float time) {
    if (curve.empty()) return 0;
    // For the curve 1, 0.4, 0 and time 0.25, place is 0.5, halfway between the first two values,
    // which gives 0.7.
    const float place = std::clamp(time, 0.0f, 1.0f) * float(curve.size() - 1);
    const size_t from = size_t(place);
    // At time 1, from is already the last index, so to must not go beyond it.
    const size_t to = std::min(from + 1, curve.size() - 1);
    return std::lerp(curve[from], curve[to], place - float(from));
}

void RumblePattern::OnLoaded() {
    constexpr float longest = 60;  // phones receive the whole pattern at once
    if (Check(duration >= 0 && duration <= longest, "{0}: duration: expected 0 to {1} seconds", Path(),
              longest))
        return;
    // 90 becomes 60; negative values and NaN become 0.
    duration = duration > longest ? longest : 0;
}

Routine RumblePattern::Perform(EffectTarget) {
    Rumbler::Play(this);
    return {};
}

}  // namespace quib
