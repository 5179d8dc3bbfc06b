#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"

namespace engine {
class Collider;
}

namespace quib {

/// Where you can walk: on colliders of one layer, except where those of another layer cut something out.
class Ground {
public:
    static constexpr int GroundLayer = 20;
    static constexpr int NotGroundLayer = 21;
    static constexpr int GroundLayerMask = 1 << GroundLayer | 1 << NotGroundLayer;
    static constexpr int NotGroundLayerMask = 1 << NotGroundLayer;

    /// What is found at a point.
    struct Found {
        Collider* floor = nullptr;  // none if you can't walk there
        bool hasNotGround = false;  // because something stands there
    };
    static Found At(glm::vec2 point);
    /// Among colliders that were found there already.
    static Found Among(const std::vector<Collider*>& colliders);

    static bool IsGround(glm::vec2 point) { return At(point).floor; }
    /// Looks at the line step by step, its start included and its end not.
    static bool PoorMansLinecast(glm::vec2 start, glm::vec2 end, float interval = 0.1f);
};

}  // namespace quib
