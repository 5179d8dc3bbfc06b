/*
 * Builds the targets that effects play at and keeps their world position current. Each factory
 * stores a position at once, so a target still has a place after its component is destroyed.
 * Follow refreshes it from the component or its grid, depending on the type; a plain position
 * stays as given.
 */
#include "presentation/effects/EffectTarget.h"

#include "engine/objects/Object.h"
#include "presentation/effects/EffectGrid.h"

namespace quib {

EffectTarget EffectTarget::From(Component& component) {
    EffectTarget target;
    target.type = Type::Component;
    target.component = &component;
    target.Follow();
    return target;
}

EffectTarget EffectTarget::From(Component& component, glm::vec3 position) {
    EffectTarget target;
    target.type = Type::Position;
    target.component = &component;
    target.position = position;
    return target;
}

EffectTarget EffectTarget::From(Component& component, glm::ivec2 gridCoords) {
    EffectTarget target;
    target.type = Type::GridCoords;
    target.component = &component;
    target.position = component.Owner().transform.WorldPosition();  // used if there is no grid
    target.gridCoords = gridCoords;
    target.Follow();
    return target;
}

// The position is already that of the cell; the direction doesn't affect it.
EffectTarget EffectTarget::From(Component& component, glm::ivec2 gridCoords, glm::ivec2 gridDirection) {
    EffectTarget target = From(component, gridCoords);
    target.type = Type::GridCoordsAndDirection;
    target.gridDirection = gridDirection;
    return target;
}

EffectGrid* EffectTarget::Grid() const {
    // The cast also gives null for a destroyed component, so Follow then keeps the last position.
    auto* place = dynamic_cast<EffectGrid*>(component.Get());
    return place && place->EffectCoords() ? place : nullptr;
}

void EffectTarget::Follow() {
    if (type == Type::Component && component) position = component->Owner().transform.WorldPosition();
    if (!IsInCell()) return;
    if (const EffectGrid* grid = Grid()) position = grid->EffectPoint(gridCoords);
}

}  // namespace quib
