#pragma once

#include <boost/describe/class.hpp>

#include "core/Engine.h"

namespace engine {
class Random;
}

namespace quib {

/// A range of numbers in data, mostly to pick a random one from: a delay, a distance, a number of plants.
struct Range {
    float min = 0;
    float max = 0;
    int steps = -1;  // between the two ends: 1 allows the middle, too, 0 only the ends, -1 any value

    float Width() const { return max - min; }
    bool IsInRange(float value) const { return min <= value && value <= max; }
    float Clamp(float value) const { return value < min ? min : value > max ? max : value; }
    /// 0 at min and below, 1 at max and above.
    float PositionClamped(float value) const;
    float ValueAt(float position) const { return RoundToSteps(min + Width() * position); }
    /// The nearest step, also beyond the ends. Halfway values go to the even step, counted from min.
    float RoundToSteps(float value) const;
    /// All steps are equally likely, the ends too.
    float Random() const;
    float Random(engine::Random& chance) const;

    BOOST_DESCRIBE_CLASS(Range, (), (min, max, steps), (), ())
};

}  // namespace quib
