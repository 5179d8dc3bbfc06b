#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "core/Engine.h"

/// What GLM doesn't say, or says dangerously.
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

// The same vector but for one number.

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

/// Of length 1. What is as good as 0 stays 0, where glm::normalize gives no numbers at all.
glm::vec2 Normalized(glm::vec2 vector);
glm::vec3 Normalized(glm::vec3 vector);

/// Some of its numbers are none.
bool IsNaN(glm::vec2 vector);
bool IsNaN(glm::vec3 vector);

/// Each number times one of its own, by chance from -1 to 1.
glm::vec2 Randomize(glm::vec2 vector);
glm::vec3 Randomize(glm::vec3 vector);

/// A step on the way, not beyond the target. Also says whether it is there.
glm::vec3 MoveTowards(glm::vec3 current, glm::vec3 target, float maxDistance, bool& reached);

/// 0 counts as one, too.
inline bool IsPowerOfTwo(int number) {
    return (number & (number - 1)) == 0;
}

}  // namespace quib
