#pragma once

#include <fmt/format.h>

#include "core/math/Range.h"

/// More questions to a range.
namespace quib {

inline const Range ZeroToZero{0, 0};
inline const Range ZeroToOne{0, 1};

inline bool IsValid(const Range& range) {
    return range.min <= range.max;
}
inline float Average(const Range& range) {
    return range.min + range.Width() / 2;
}
/// 0 at min, 1 at max; beyond them it goes on.
inline float Position(const Range& range, float value) {
    return (value - range.min) / range.Width();
}
/// The nearest step that isn't beyond the ends.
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
