#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <vector>

#include "core/Engine.h"

namespace engine {
class Collider;
}

namespace quib {

class AdventureTapTrigger;
class IInteractive;

/// What a tap at a point in a room hits. The first of these fields that is set counts.
struct TapTarget {
    explicit TapTarget(glm::vec2 point);

    AdventureTapTrigger* trigger = nullptr;
    IInteractive* interactive = nullptr;  // the frontmost
    std::optional<glm::vec2> floor;       // where to walk: the point itself, or the nearest one on the floor
};

}  // namespace quib
