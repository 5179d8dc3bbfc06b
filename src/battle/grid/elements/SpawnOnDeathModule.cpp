/*
 * Turns the depletion of an element's hitpoints into new elements around it. Depleted decides
 * whether the event counts and picks the centre, then Spawn runs as a routine of the grid and
 * tries the offsets one by one.
 */
#include "battle/grid/elements/SpawnOnDeathModule.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SpawnOnDeathModule)

void SpawnOnDeathModule::OnModuleEnable() {
    if (auto* hitpoints = Get<HitpointsModule>())
        WhileEnabled(hitpoints->Container().OnHitpointsDepleted, &SpawnOnDeathModule::Depleted);
}

void SpawnOnDeathModule::Depleted(const HitpointsDepletedEventArgs& depletion) {
    // With ignoreDeathLock, an unlocked depletion counts only if the container ignores the lock.
    // Otherwise a death that is first locked and later released would spawn twice.
    const bool isNow = ignoreDeathLock ? depletion.deathLocked || depletion.container.ignoresDeathLock
                                       : !depletion.deathLocked;
    Cell* cell = Element()->DeathCell() ? Element()->DeathCell() : Element()->MainCell();
    if (!isNow || !cell) return;
    const auto* moving = dynamic_cast<MovingElement*>(Element());
    // Started on the grid, since the element may be gone sooner.
    cell->HomeGrid().Start(Spawn(cell, moving ? moving->Direction() : GridTraversal::Up));
}

Routine SpawnOnDeathModule::Spawn(Ref<Cell> center, glm::ivec2 direction) {
    if (spawnDelay > 0) co_await Wait::ForSeconds(spawnDelay);
    if (!center) co_return;  // the level has been rebuilt
    Grid& grid = center->HomeGrid();
    for (glm::ivec2 offset : offsets) {
        Cell* cell = grid.TryCellAt(center->coords + GridTraversal::RotateToDirection(offset, direction));
        CellElement* original = cell ? CellElement::ToCellElement(spawn.Get()) : nullptr;
        // Skips just this cell; the remaining offsets are still tried.
        if (!original || !original->CanTraverseCell(*cell)) continue;
        cell->AddElement(grid.InstantiateElement(*original, cell->coords, spawn.Get()));
    }
}

}  // namespace quib
