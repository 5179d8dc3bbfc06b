#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <stdexcept>

#include "core/data/Flags.h"
#include "core/random/Picks.h"

/// The axes of a vector, as flags.
namespace quib {

enum class VectorAxis {
    Undefined = 0,
    X = 2,
    Y = 4,
    Z = 8,
    W = 16,
    AllVector2 = X | Y,
    AllVector3 = AllVector2 | Z,
    AllVector4 = AllVector3 | W
};
constexpr void IsSetOfFlags(VectorAxis) {}

/// Replaces each chosen component by `block(number, axis)`.
template <int size, class Block>
glm::vec<size, float> EachAxis(glm::vec<size, float> vector, VectorAxis axes, Block block) {
    for (int i = 0; i < size; ++i)
        if (const auto axis = VectorAxis(2 << i); HasAny(axes, axis)) vector[i] = block(vector[i], axis);
    return vector;
}

/// Throws unless it is exactly one axis of the vector.
template <int size>
int IndexOf(const glm::vec<size, float>&, VectorAxis axis) {
    for (int i = 0; i < size; ++i)
        if (axis == VectorAxis(2 << i)) return i;
    throw std::invalid_argument("a vector has no such axis");
}
template <int size>
float GetAxis(const glm::vec<size, float>& vector, VectorAxis axis) {
    return vector[IndexOf(vector, axis)];
}
template <int size>
glm::vec<size, float> SetAxis(glm::vec<size, float> vector, VectorAxis axis, float value) {
    vector[IndexOf(vector, axis)] = value;
    return vector;
}

/// Randomly flips the signs of the chosen components.
template <int size>
glm::vec<size, float> RandomizeSigns(glm::vec<size, float> vector, VectorAxis axes) {
    return EachAxis(vector, axes, [](float number, VectorAxis) { return number * float(RandomSign()); });
}

}  // namespace quib
