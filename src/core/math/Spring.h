#pragma once

#include <boost/describe/class.hpp>
#include <glm/vec2.hpp>

#include "core/Engine.h"

namespace quib {

/// Pulls a value to its target. The owner steps it, and may move the target at any time. It stays stable
/// however long a step is:
///
///     spring.target = finger;
///     ghost.SetLocalPosition(spring.Step(seconds));
template <class T>
struct SpringImplicit {
    float omega = 5;  // how hard it pulls, in radians per second
    float zeta = 1;   // damping: below 1 it swings, above 1 it creeps
    T target{};
    T position{};
    T velocity{};  // per second

    T Step(float seconds) {
        const float pull = omega * omega * seconds;
        const float damping = 1 + 2 * seconds * zeta * omega;
        const float divisor = damping + pull * seconds;
        const T from = position;
        position = (from * damping + velocity * seconds + target * (pull * seconds)) / divisor;
        velocity = (velocity + (target - from) * pull) / divisor;
        return position;
    }

    /// Puts it at rest there.
    void Reset(T value) {
        position = target = value;
        velocity = T{};
    }
    /// Stops it where it is.
    void Reset() { Reset(position); }

    BOOST_DESCRIBE_CLASS(SpringImplicit, (), (omega, zeta), (), ())
};

using SpringImplicitFloat = SpringImplicit<float>;
using SpringImplicitVector2 = SpringImplicit<glm::vec2>;

}  // namespace quib
