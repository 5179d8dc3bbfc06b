#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"

namespace engine {
class Collider;
}

namespace quib {

/// The walkable area: the colliders on one layer, minus the obstacles on another.
class Ground {
public:
    static constexpr int GroundLayer = 20;
    static constexpr int NotGroundLayer = 21;
    static constexpr int GroundLayerMask = 1 << GroundLayer | 1 << NotGroundLayer;
    static constexpr int NotGroundLayerMask = 1 << NotGroundLayer;

    /// What is at a point.
    struct Found {
        Collider* floor = nullptr;  // null if it isn't walkable
        bool hasNotGround = false;  // an obstacle is there
    };
    static Found GetGround(glm::vec2 point);
    /// Looks only at colliders already found at the point.
    static Found GetGround(const std::vector<Collider*>& colliders);

    static bool IsGround(glm::vec2 point) { return GetGround(point).floor; }
    /// Whether the line stays on the ground. Samples it at intervals, including the start but not the end.
    static bool PoorMansLinecast(glm::vec2 start, glm::vec2 end, float interval = 0.1f);
};

}  // namespace quib
