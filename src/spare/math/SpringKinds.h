#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include "core/math/Spring.h"

namespace quib {

/// Livelier than the implicit spring, but unstable if a step is too long.
template <class T>
struct SpringSemiImplicit : SpringImplicit<T> {
    T Step(float seconds) {
        const float pull = this->omega * this->omega * seconds;
        const float damping = 2 * seconds * this->zeta * this->omega;
        this->velocity = this->velocity * (1 - damping) + (this->target - this->position) * pull;
        return this->position = this->position + this->velocity * seconds;
    }
};

/// Takes the shorter way round.
template <template <class> class Spring>
struct SpringOfQuaternion : Spring<glm::quat> {
    SpringOfQuaternion() { this->position = this->target = glm::quat(1, 0, 0, 0); }

    glm::quat Step(float seconds) {
        if (glm::dot(this->position, this->target) < 0) this->target = -this->target;
        const glm::quat next = Spring<glm::quat>::Step(seconds);
        const float length = glm::length(next);
        return this->position = length > 0.00001f ? next / length : glm::quat(1, 0, 0, 0);
    }
};

using SpringSemiImplicitFloat = SpringSemiImplicit<float>;
using SpringSemiImplicitVector2 = SpringSemiImplicit<glm::vec2>;
using SpringImplicitVector3 = SpringImplicit<glm::vec3>;
using SpringSemiImplicitVector3 = SpringSemiImplicit<glm::vec3>;
using SpringImplicitQuaternion = SpringOfQuaternion<SpringImplicit>;
using SpringSemiImplicitQuaternion = SpringOfQuaternion<SpringSemiImplicit>;

// Alternative parameters for a spring. Set the frequency before the half-life.

/// In hertz.
template <class T>
float Frequency(const SpringImplicit<T>& spring) {
    return spring.omega / 6.2831855f;
}
template <class T>
void SetFrequency(SpringImplicit<T>& spring, float hertz) {
    spring.omega = hertz * 6.2831855f;
}
/// The time in seconds in which the amplitude halves.
template <class T>
float HalfLife(const SpringImplicit<T>& spring) {
    return 0.6931472f / (spring.omega * spring.zeta);
}
template <class T>
void SetHalfLife(SpringImplicit<T>& spring, float seconds) {
    spring.zeta = 0.6931472f / (spring.omega * seconds);
}

}  // namespace quib
