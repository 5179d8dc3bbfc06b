/*
 * Looks up a value in an evenly spaced list by blending the two neighbours of the requested place.
 */
#include "engine/drawing/Gradient.h"

#include <algorithm>

namespace engine {

static float Mix(float from, float to, float share) {
    return from + (to - from) * share;
}

static Color Mix(const Color& from, const Color& to, float share) {
    return {Mix(from.r, to.r, share), Mix(from.g, to.g, share), Mix(from.b, to.b, share),
            Mix(from.a, to.a, share)};
}

template <class Value>
static Value MixAt(const std::vector<Value>& values, float share) {
    if (values.empty()) return {1};
    // With [0, 1, 0], a share of 0.75 gives place 1.5, halfway between values 1 and 2, so 0.5.
    // Shares outside 0 to 1 get the first or last value.
    float place = share > 0 ? std::min(share, 1.0f) * float(values.size() - 1) : 0;
    size_t from = std::min(size_t(place), values.size() - 1);
    size_t to = std::min(from + 1, values.size() - 1);
    return Mix(values[from], values[to], place - float(from));
}

Color ValueAt(const Gradient& gradient, float share) {
    return MixAt(gradient, share);
}

float ValueAt(const Ramp& ramp, float share) {
    return MixAt(ramp, share);
}

}  // namespace engine
