#include "core/math/Range.h"

#include <cmath>

#include "engine/frame/Random.h"
#include "engine/frame/World.h"

namespace quib {

float Range::PositionClamped(float value) const {
    // In a range without width 0/0 counts as 0.
    return std::fmin(std::fmax((value - min) / Width(), 0.0f), 1.0f);
}

float Range::RoundToSteps(float value) const {
    if (steps < 0) return value;
    if (Width() == 0) return min;
    const float step = Width() / float(steps + 1);
    return min + step * std::nearbyint((value - min) / step);
}

float Range::Random() const {
    return Random(engine::World::Current().random);
}

float Range::Random(engine::Random& chance) const {
    const float halfStep = steps < 0 ? 0 : Width() / float((steps + 1) * 2);
    return RoundToSteps(chance.Range(min - halfStep, max + halfStep));
}

}  // namespace quib
