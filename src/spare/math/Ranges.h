#pragma once

#include <fmt/format.h>

#include <limits>

#include "core/math/Range.h"

/// More functions for ranges.
namespace quib {

inline const Range ZeroToZero{0, 0};
inline const Range ZeroToOne{0, 1};
inline const Range NaN{std::numeric_limits<float>::quiet_NaN(), std::numeric_limits<float>::quiet_NaN()};

inline bool IsValid(const Range& range) {
    return range.min <= range.max;
}
inline float Average(const Range& range) {
    return range.min + range.Width() / 2;
}
/// 0 at min and 1 at max. Not clamped.
inline float Position(const Range& range, float value) {
    return (value - range.min) / range.Width();
}
/// Clamps, then rounds to the nearest step.
inline float ClampSteps(const Range& range, float value) {
    return range.RoundToSteps(range.Clamp(value));
}
inline void Scale(Range& range, float factor) {
    range.min *= factor;
    range.max *= factor;
}
inline void Move(Range& range, float distance) {
    range.min += distance;
    range.max += distance;
}
inline std::string ToString(const Range& range) {
    return fmt::format("[Range min={} max={}]", range.min, range.max);
}

}  // namespace quib
