/*
 * Converts between values and positions in a range, and draws from it, where steps + 2 allowed
 * values leave steps + 1 gaps.
 */
#include "core/math/Range.h"

#include <algorithm>
#include <cmath>

#include "engine/basics/Random.h"
#include "engine/frame/World.h"

namespace quib {

float Range::PositionClamped(float value) const {
    // Without a width this is 0/0, which counts as 0.
    return std::fmin(std::fmax((value - min) / Width(), 0.0f), 1.0f);
}

float Range::RoundToSteps(float value) const {
    if (steps < 0) return value;
    if (Width() == 0) return min;
    const float step = Width() / float(steps + 1);
    // With 0 to 10 and steps 1, a gap is 5 wide, so 7 is 1.4 gaps and becomes 5.
    return min + step * std::nearbyint((value - min) / step);
}

float Range::Random() const {
    return Random(World::Current().random);
}

float Range::Random(engine::Random& chance) const {
    // This can be exactly 1, so the step below is capped.
    const float position = chance.Value();
    if (steps < 0) return min + Width() * position;
    // The ends count as steps, too.
    const int step = std::min(int(position * float(steps + 2)), steps + 1);
    // With 0 to 10 and steps 1, a draw of 0.5 gives step 1, which is 5.
    return min + Width() * float(step) / float(steps + 1);
}

}  // namespace quib
