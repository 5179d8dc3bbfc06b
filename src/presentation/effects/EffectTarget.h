#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class GridPlace;

/// Where an effect plays: at a component, at a point of the world, or in a cell of the component's grid.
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
    /// None if the component is gone, or not on a grid.
    GridPlace* Grid() const;

    /// Takes in where it is. The rest of the effect plays there if the component goes.
    void Follow();

    Type type = Type::None;
    Ref<Component> component;
    glm::vec3 position{0};  // in the world
    glm::ivec2 gridCoords{0};
    glm::ivec2 gridDirection{0};
};

}  // namespace quib
