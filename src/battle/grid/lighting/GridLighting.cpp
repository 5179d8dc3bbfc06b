/*
 * Collects the lights of a grid and writes their combined result into its cells. Changes just set
 * a flag, so many of them in a frame cost one update.
 */
#include "battle/grid/lighting/GridLighting.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/lighting/GridFog.h"
#include "battle/grid/lighting/LightModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(GridLighting)

void GridLighting::OnCreated() {
    Owner().Add<GridFog>();
}

void GridLighting::AddLight(LightModule& light) {
    lights.push_back(&light);
    needsUpdate = true;
}

void GridLighting::RemoveLight(const LightModule& light) {
    // Lights that no longer exist are dropped along the way.
    std::erase_if(lights, [&](const Ref<LightModule>& one) { return !one || one.Get() == &light; });
    needsUpdate = true;
}

bool GridLighting::UpdateLighting() {
    Grid* grid = Get<Grid>();
    // The flag is cleared last, so an update that comes before the grid has cells stays pending.
    if (!grid || grid->Size().x == 0 || !std::exchange(needsUpdate, false)) return false;
    for (int x = 0; x < grid->Size().x; ++x) {
        for (int y = 0; y < grid->Size().y; ++y) {
            CellLighting lighting = CellLighting::NoLight;
            for (const Ref<LightModule>& light : lights)
                if (light) lighting = lighting | light->LightAt({x, y});
            grid->CellAt({x, y}).lighting = lighting;
        }
    }
    // Told after the loops, when no cell has an old value left.
    grid->OnLightingUpdated();
    return true;
}

}  // namespace quib
