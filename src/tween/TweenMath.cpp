/*
 * Calculates values between, sums and differences for the types that the general template doesn't
 * suit. For each type, adding the difference to the start leads back to the end, apart from
 * rounding.
 */
#include "tween/TweenMath.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <limits>

namespace quib {

int TweenMath<int>::Between(int start, int end, float position) {
    // As double, because the difference of two ints may not fit into an int.
    const double difference = double(end) - start;
    // Drops the fraction towards the start: 0 to 10 at 0.99 gives 9, and 10 to 0 gives 1.
    const double value = start + std::trunc(difference * position);
    using Limits = std::numeric_limits<int>;
    // Converting NaN or a number beyond the range to int is undefined, so both are caught first.
    return std::isnan(value) ? start : int(std::clamp<double>(value, Limits::min(), Limits::max()));
}

Color TweenMath<Color>::Between(const Color& start, const Color& end, float position) {
    auto channel = [position](float start, float end) { return start + (end - start) * position; };
    return {channel(start.r, end.r), channel(start.g, end.g), channel(start.b, end.b),
            channel(start.a, end.a)};
}

Color TweenMath<Color>::Sum(const Color& start, const Color& difference) {
    return {start.r + difference.r, start.g + difference.g, start.b + difference.b, start.a + difference.a};
}

Color TweenMath<Color>::Difference(const Color& start, const Color& end) {
    return {end.r - start.r, end.g - start.g, end.b - start.b, end.a - start.a};
}

glm::quat TweenMath<glm::quat>::Between(const glm::quat& start, const glm::quat& end, float position) {
    // slerp would turn on beyond the end, so an easing that overshoots just rests there.
    return glm::slerp(start, end, std::clamp(position, 0.f, 1.f));
}

glm::quat TweenMath<glm::quat>::Sum(const glm::quat& start, const glm::quat& difference) {
    return start * difference;
}

glm::quat TweenMath<glm::quat>::Difference(const glm::quat& start, const glm::quat& end) {
    // Sum multiplies from the same side: start * (inverse(start) * end) is end. Quaternion
    // products depend on their order, so change both together.
    return glm::inverse(start) * end;
}

}  // namespace quib
