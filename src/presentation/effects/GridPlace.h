#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <optional>

#include "core/Engine.h"

namespace quib {

/// What effects ask of whatever stands on a grid. Components answer for what they belong to.
class GridPlace {
public:
    /// Where it stands; none while it is off the grid.
    virtual std::optional<glm::ivec2> EffectCoords() const = 0;
    /// Along the grid; (0, 0) if it doesn't turn.
    virtual glm::ivec2 EffectDirection() const = 0;
    virtual glm::vec3 EffectPoint(glm::ivec2 coords) const = 0;
    /// A copy that lies in this cell. It points in the direction, unless that is (0, 0).
    virtual Object& InstantiateEffect(const Object& original, glm::ivec2 coords, glm::ivec2 direction) = 0;

protected:
    ~GridPlace() = default;
};

}  // namespace quib
