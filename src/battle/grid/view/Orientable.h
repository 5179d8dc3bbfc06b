#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/events/Multicast.h"

namespace quib {

class MovingElement;

/// Faces a direction along the grid, and can turn. Its pictures turn with it.
class Orientable {
public:
    /// (0, 0) until it is enabled for the first time.
    glm::ivec2 Direction() const { return direction; }
    Multicast<MovingElement&, glm::ivec2> OnDirectionChanged;

protected:
    virtual ~Orientable() = default;

    glm::ivec2 direction{0};
};

}  // namespace quib
