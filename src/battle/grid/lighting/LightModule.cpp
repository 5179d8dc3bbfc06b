/*
 * Tells how brightly an element lights a given cell, and keeps itself registered with the lighting
 * of the grid it stands on. Shine does the registering, on enabling and after each change of cell.
 */
#include "battle/grid/lighting/LightModule.h"

#include <algorithm>
#include <cstdlib>

#include "battle/grid/field/Grid.h"
#include "battle/grid/lighting/GridLighting.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(LightModule)

CellLighting LightModule::LightAt(glm::ivec2 coords) const {
    const Cell* cell = Element() ? Element()->MainCell() : nullptr;
    if (!cell) return CellLighting::NoLight;
    const glm::ivec2 offset = coords - cell->coords;
    // Counts steps along the axes: a range of 2 reaches (1, 1) but not (2, 1).
    const int distance = std::abs(offset.x) + std::abs(offset.y);
    auto isThere = [&](int reach, const std::vector<glm::ivec2>& offsets) {
        return type == LightType::Distance ? distance <= reach
                                           : std::ranges::find(offsets, offset) != offsets.end();
    };
    // Light goes first, since the twilight range usually contains the cells of the inner one.
    if (isThere(range, customOffsets)) return CellLighting::Light;
    return isThere(twilightRange, customTwilight) ? CellLighting::Twilight : CellLighting::NoLight;
}

void LightModule::OnModuleEnable() {
    WhileEnabled(Element()->OnCellChanged, &LightModule::CellChanged);
    Shine();
}

void LightModule::OnModuleDisable() {
    if (lighting) lighting->RemoveLight(*this);
    lighting = nullptr;
}

void LightModule::CellChanged(Cell*, std::span<const Ref<Cell>>, CellElement&) {
    Shine();
}

void LightModule::Shine() {
    const Grid* grid = Element()->CurrentGrid();
    GridLighting* now = grid ? grid->Owner().Get<GridLighting>() : nullptr;
    // On the same grid the registration stays, but the cells must be lit anew.
    if (now && now == lighting) return now->LightHasMoved();
    if (lighting) lighting->RemoveLight(*this);
    lighting = now;
    if (now)
        now->AddLight(*this);
    else if (grid)
        Destroy();
}

}  // namespace quib
