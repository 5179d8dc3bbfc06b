/*
 * Implements the vector helpers that need care with lengths near 0, with NaN or with chance. The
 * versions for three components reuse those for two where they can, and random factors come from
 * the world's generator.
 */
#include "core/math/Vectors.h"

#include <cmath>
#include <glm/geometric.hpp>

#include "engine/basics/Random.h"
#include "engine/frame/World.h"

namespace quib {

template <class Vector>
static Vector NormalizedOrZero(Vector vector) {
    const float length = glm::length(vector);
    // A NaN length fails this comparison as well and gives 0.
    return length > 0.00001f ? vector / length : Vector(0);
}

glm::vec2 Normalized(glm::vec2 vector) {
    return NormalizedOrZero(vector);
}

glm::vec3 Normalized(glm::vec3 vector) {
    return NormalizedOrZero(vector);
}

bool IsNaN(glm::vec2 vector) {
    return std::isnan(vector.x) || std::isnan(vector.y);
}

bool IsNaN(glm::vec3 vector) {
    return IsNaN(XY(vector)) || std::isnan(vector.z);
}

static float FactorByChance() {
    return engine::World::Current().random.Range(-1.0f, 1.0f);
}

glm::vec2 Randomize(glm::vec2 vector) {
    vector.x *= FactorByChance();
    vector.y *= FactorByChance();
    return vector;
}

glm::vec3 Randomize(glm::vec3 vector) {
    // Draws for x, y and z in this order, even for components that are 0, so the number of draws
    // doesn't depend on the vector.
    const glm::vec2 flat = Randomize(XY(vector));
    return XY(flat, vector.z * FactorByChance());
}

glm::vec3 MoveTowards(glm::vec3 current, glm::vec3 target, float maxDistance, bool& reached) {
    const float distance = glm::distance(current, target);
    // The test for 0 prevents a division by 0 below if maxDistance is negative.
    reached = distance == 0 || distance <= maxDistance;
    return reached ? target : current + (target - current) / distance * maxDistance;
}

}  // namespace quib
