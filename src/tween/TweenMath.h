#pragma once

#include <glm/fwd.hpp>

#include "core/Engine.h"
#include "engine/basics/Color.h"

namespace quib {

/// How values of a type are tweened: as numbers and vectors are, unless said otherwise below. Types without
/// such operators can be added like these.
template <class Value>
struct TweenMath {
    static Value Between(const Value& start, const Value& end, float position) {
        return start + (end - start) * position;
    }
    static Value Sum(const Value& start, const Value& difference) { return start + difference; }
};

/// Cut off, not rounded.
template <>
struct TweenMath<int> {
    static int Between(int start, int end, float position);
    static int Sum(int start, int difference) { return start + difference; }
};

/// May leave 0 to 1 on the way.
template <>
struct TweenMath<Color> {
    static Color Between(const Color& start, const Color& end, float position);
    static Color Sum(const Color& start, const Color& difference);
};

/// Turns the shorter way round, and never beyond the end.
template <>
struct TweenMath<glm::quat> {
    static glm::quat Between(const glm::quat& start, const glm::quat& end, float position);
    static glm::quat Sum(const glm::quat& start, const glm::quat& difference);
};

}  // namespace quib
