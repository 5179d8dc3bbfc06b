/*
 * Creates an element from an original, puts it into the cell and activates its proximity detection
 * if it has one.
 */
#include "battle/enemies/elements/SpawnAwake.h"

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"

namespace quib {

CellElement& SpawnAwake(const CellElement& original, Cell& cell, CellElement& spawner,
                        Tracked* templateOrGroup) {
    CellElement& spawned = cell.HomeGrid().InstantiateElement(original, cell.coords, templateOrGroup);
    // Comes before WasSpawnedBy, since a ghost's reaction there depends on whether its cell has
    // already revealed it.
    cell.AddElement(spawned);
    spawned.WasSpawnedBy(spawner);
    if (spawned.Proximity()) spawned.Proximity()->Activate();
    return spawned;
}

}  // namespace quib
