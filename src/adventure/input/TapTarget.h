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

/// What a tap on a point of a room means. The first of these that there is counts.
struct TapTarget {
    explicit TapTarget(glm::vec2 point);

    AdventureTapTrigger* trigger = nullptr;
    IInteractive* interactive = nullptr;  // the one in front
    std::optional<glm::vec2> floor;       // where to walk: there, or on the edge of the floor next to it
};

}  // namespace quib
