#pragma once

#include <glm/vec2.hpp>

namespace quib {

/// An element at which a hero who flies like a ball doesn't stop, but flies on at a right angle.
class IReboundWall {
public:
    /// Where something that comes in this direction goes on.
    virtual glm::ivec2 Rebound(glm::ivec2 direction) const = 0;

protected:
    virtual ~IReboundWall() = default;
};

}  // namespace quib
