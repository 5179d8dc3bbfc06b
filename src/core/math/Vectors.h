#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "core/Engine.h"

/// Functions that GLM lacks, or that are dangerous there.
namespace quib {

// Between the world and a plane in it.

inline glm::vec2 XY(glm::vec3 vector) {
    return {vector.x, vector.y};
}
inline glm::vec3 XY(glm::vec2 vector, float z) {
    return {vector.x, vector.y, z};
}
inline glm::vec2 XZ(glm::vec3 vector) {
    return {vector.x, vector.z};
}
inline glm::vec3 XZ(glm::vec2 vector, float y) {
    return {vector.x, y, vector.y};
}

// The same vector with one component changed.

template <class Vector>
Vector WithX(Vector vector, float x) {
    vector.x = x;
    return vector;
}
template <class Vector>
Vector WithY(Vector vector, float y) {
    vector.y = y;
    return vector;
}
inline glm::vec3 WithZ(glm::vec3 vector, float z) {
    return {vector.x, vector.y, z};
}

/// The same direction with length 1. Vectors close to 0 become 0, where glm::normalize gives NaN.
glm::vec2 Normalized(glm::vec2 vector);
glm::vec3 Normalized(glm::vec3 vector);

/// Whether any component is NaN.
bool IsNaN(glm::vec2 vector);
bool IsNaN(glm::vec3 vector);

/// Multiplies each component by a random number from -1 to 1.
glm::vec2 Randomize(glm::vec2 vector);
glm::vec3 Randomize(glm::vec3 vector);

/// Moves by at most `maxDistance`, and never beyond the target. `reached` says whether it got there.
glm::vec3 MoveTowards(glm::vec3 current, glm::vec3 target, float maxDistance, bool& reached);

/// Also true for 0.
inline bool IsPowerOfTwo(int number) {
    return (number & (number - 1)) == 0;
}

}  // namespace quib
