#pragma once

#include <glm/vec2.hpp>

namespace quib {

/// A wall that deflects a hero who flies like a ball by a right angle, instead of stopping him.
class IReboundWall {
public:
    /// The new direction of something that arrives in this direction.
    virtual glm::ivec2 Rebound(glm::ivec2 direction) const = 0;

protected:
    virtual ~IReboundWall() = default;
};

}  // namespace quib
