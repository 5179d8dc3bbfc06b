#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <optional>

#include "core/Engine.h"

namespace quib {

/// How effects see things on a grid. Components implement it for the element they belong to.
class EffectGrid {
public:
    /// Null while it is off the grid.
    virtual std::optional<glm::ivec2> EffectCoords() const = 0;
    /// The direction it faces on the grid; (0, 0) if it doesn't turn.
    virtual glm::ivec2 EffectDirection() const = 0;
    virtual glm::vec3 EffectPoint(glm::ivec2 coords) const = 0;
    /// Creates a copy in this cell, turned in the direction unless that is (0, 0).
    virtual Object& InstantiateEffect(const Object& original, glm::ivec2 coords, glm::ivec2 direction) = 0;

protected:
    ~EffectGrid() = default;
};

}  // namespace quib
