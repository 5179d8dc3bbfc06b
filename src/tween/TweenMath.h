#pragma once

#include <glm/fwd.hpp>

#include "core/Engine.h"
#include "engine/basics/Color.h"

namespace quib {

/// How values of a type are tweened. This general form suits numbers and vectors. Types without its operators
/// need a specialization like those below.
template <class Value>
struct TweenMath {
    static Value Between(const Value& start, const Value& end, float position) {
        return start + (end - start) * position;
    }
    static Value Sum(const Value& start, const Value& difference) { return start + difference; }
    static Value Difference(const Value& start, const Value& end) { return end - start; }
};

/// Truncates instead of rounding.
template <>
struct TweenMath<int> {
    static int Between(int start, int end, float position);
    static int Sum(int start, int difference) { return start + difference; }
    static int Difference(int start, int end) { return end - start; }
};

/// Channels may leave 0 to 1 on the way.
template <>
struct TweenMath<Color> {
    static Color Between(const Color& start, const Color& end, float position);
    static Color Sum(const Color& start, const Color& difference);
    static Color Difference(const Color& start, const Color& end);
};

/// Turns the shorter way round, and never overshoots.
template <>
struct TweenMath<glm::quat> {
    static glm::quat Between(const glm::quat& start, const glm::quat& end, float position);
    static glm::quat Sum(const glm::quat& start, const glm::quat& difference);
    static glm::quat Difference(const glm::quat& start, const glm::quat& end);
};

}  // namespace quib
