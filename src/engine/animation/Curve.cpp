/*
 * Turns a frame number into a place in a list of values that may be shorter than the clip.
 */
#include "engine/animation/Curve.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

/// Frame numbers that went through a division can be a little too small.
static constexpr double tolerance = 1e-6;

// With 2 values over 8 looping frames, frame 2 gives 0.5, halfway from value 0 to 1, and frame 6
// gives 1.5, halfway back to value 0. Without a loop, the last frame lands exactly on the last
// value.
CurvePlace PlaceOnCurve(double frame, int values, int frames, bool loops, bool eases) {
    if (values < 2) return {};
    double place = loops ? frame * values / frames : frame * (values - 1) / std::max(frames - 1, 1);
    place = std::clamp(place, 0.0, double(loops ? values : values - 1));
    // A place of 0.9999999 counts as 1, and `way` is then held at 0 instead of going below it.
    int from = int(place + tolerance);
    double way = std::max(0.0, place - from);
    if (eases) way = (1 - std::cos(std::numbers::pi * way)) / 2;
    return {from % values, (from + 1) % values, way};
}

int HeldValue(double frame, int values, int frames) {
    return std::clamp(int((frame + tolerance) * values / frames), 0, values - 1);
}

}  // namespace engine
