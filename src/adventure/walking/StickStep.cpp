/*
 * Tries the full step first, then one turned along the edge that stops it, and at last a way back
 * for a character already off the floor.
 */
#include "adventure/walking/StickStep.h"

#include <glm/geometric.hpp>

#include "adventure/walking/Ground.h"
#include "core/math/Vectors.h"
#include "engine/objects/Object.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace quib {

std::optional<StickStep> StickStep::Find(glm::vec2 from, glm::vec2 direction, float length) {
    const Physics& physics = World::Current().Part<Physics>();
    glm::vec2 place = from + direction * length;
    Ground::Found ground = Ground::GetGround(place);
    if (ground.floor) return StickStep{place, ground.floor};

    // An obstacle's edge lies ahead of the character. The floor's own edge is found by casting back from
    // beyond it.
    const auto edge = ground.hasNotGround ? physics.Cast(from, direction, length, Ground::NotGroundLayerMask)
                                          : physics.Cast(place, -direction, length, Ground::GroundLayerMask);
    glm::vec2 slide = direction;
    if (edge) {
        const glm::vec2 along(-edge->normal.y, edge->normal.x);
        // Against a normal of (-1, 0), direction (0.6, 0.8) becomes (0, 1): the slide has the full
        // step length.
        slide = Normalized(along * glm::dot(direction, along));
        place = from + slide * length;
        ground = Ground::GetGround(place);
    }
    if (ground.floor) return StickStep{place, ground.floor};
    if (Ground::IsGround(from)) return std::nullopt;

    // Only reached off the floor. The step is allowed if floor lies within 2 units ahead; an
    // obstacle hit before it refuses.
    const auto found = physics.Cast(from, slide, MaxGroundReturnDistance, Ground::GroundLayerMask);
    if (!found || found->collider->Owner().Layer() == Ground::NotGroundLayer) return std::nullopt;
    return StickStep{place, found->collider};
}

}  // namespace quib
