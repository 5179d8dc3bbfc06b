#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class EffectGrid;

/// Where an effect plays: on a component, at a point in the world, or in a cell of the component's grid.
///
///     EffectTarget::From(*this)
///     EffectTarget::From(*this, cell.coords, direction)
class EffectTarget {
public:
    enum class Type { None, Component, Position, GridCoords, GridCoordsAndDirection };

    static EffectTarget From(Component& component);
    static EffectTarget From(Component& component, glm::vec3 position);
    static EffectTarget From(Component& component, glm::ivec2 gridCoords);
    static EffectTarget From(Component& component, glm::ivec2 gridCoords, glm::ivec2 gridDirection);

    bool IsInCell() const { return type == Type::GridCoords || type == Type::GridCoordsAndDirection; }
    /// Null if the component is destroyed or not on a grid.
    EffectGrid* Grid() const;

    /// Updates the position. If the component is destroyed, the rest of the effect plays at the last one.
    void Follow();

    Type type = Type::None;
    Ref<Component> component;
    glm::vec3 position{0};  // in world space
    glm::ivec2 gridCoords{0};
    glm::ivec2 gridDirection{0};
};

}  // namespace quib
