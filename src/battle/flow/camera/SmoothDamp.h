#pragma once

#include <algorithm>

#include "core/Engine.h"

namespace quib {

/// Approaches a target without overshooting. The speed never jumps, however the target moves:
///
///     place = speed.Step(place, target, 0.2f, seconds);
template <class T>
struct SmoothDamp {
    T velocity{};

    /// Nearly there after three times `smoothSeconds`.
    T Step(const T& current, const T& target, float smoothSeconds, float seconds) {
        if (seconds <= 0) return current;
        const float omega = 2 / std::max(smoothSeconds, 0.0001f);
        const float x = omega * seconds;
        const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        const T change = current - target;
        const T pushed = (velocity + change * omega) * seconds;
        velocity = (velocity - pushed * omega) * decay;
        const T next = target + (change + pushed) * decay;
        if (Along(change, next - target) >= 0) return next;
        velocity = T{};
        return target;
    }

private:
    static float Along(float one, float other) { return one * other; }
    template <class Vector>
    static float Along(const Vector& one, const Vector& other) {
        float sum = 0;
        for (int i = 0; i < Vector::length(); ++i)
            sum += one[i] * other[i];
        return sum;
    }
};

}  // namespace quib
