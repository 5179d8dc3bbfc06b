/*
 * Tells from the colliders on two layers whether a point or a line can be walked on.
 */
#include "adventure/walking/Ground.h"

#include <glm/geometric.hpp>

#include "engine/objects/Object.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace quib {

Ground::Found Ground::GetGround(glm::vec2 point) {
    return GetGround(World::Current().Part<Physics>().At(point, GroundLayerMask));
}

Ground::Found Ground::GetGround(const std::vector<Collider*>& colliders) {
    Found found;
    for (Collider* collider : colliders) {
        const int layer = collider->Owner().Layer();
        // An obstacle wins over any floor, wherever it comes in the list.
        if (layer == NotGroundLayer) return {nullptr, true};
        if (layer == GroundLayer) found.floor = collider;
    }
    return found;
}

bool Ground::PoorMansLinecast(glm::vec2 start, glm::vec2 end, float interval) {
    const float length = glm::distance(start, end);
    if (!(length > 0)) return true;
    const glm::vec2 direction = (end - start) / length;
    // A length of 0.25 is sampled at 0, 0.1 and 0.2; multiplying keeps rounding errors from adding
    // up.
    for (int i = 0; float(i) * interval < length; ++i)
        if (!IsGround(start + direction * (float(i) * interval))) return false;
    return true;
}

}  // namespace quib
