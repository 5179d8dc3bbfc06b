/*
 * Keeps a darkness for each cell that moves towards the value its lighting asks for, and draws it
 * as a soft layer. OnFrame does the moving; Draw and DarknessAt blend between the middles of
 * neighbouring cells, so a figure's rim light fits the fog seen around it. Until OnFrame has
 * filled `shown`, both treat the field as bright. The extra border cells stay at 0, which lets the
 * fog fade out at the grid's edge.
 */
#include "battle/grid/lighting/GridFog.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "battle/grid/field/Cell.h"
#include "battle/grid/field/Grid.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(GridFog)

/// Whether the fog covers this cell. Holes only count if there is floor in front of them, where somebody may
/// stand: the sky has its own light.
static bool IsField(const Grid& grid, glm::ivec2 coords) {
    for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y) {
            const glm::ivec2 offset(x, y);
            const Cell* cell = grid.TryCellAt(coords + offset);
            // A neighbour is in front if the view puts it lower on the picture. This goes by the
            // view and not by the coordinates, whose axes may run differently.
            const bool isBefore = grid.View().TransformPoint(offset).y < 0;
            if (cell && cell->enabled && (isBefore || offset == glm::ivec2(0))) return true;
        }
    return false;
}

float GridFog::WantedAt(const Grid& grid, glm::ivec2 coords) const {
    const Cell* cell = grid.TryCellAt(coords);
    // Light is tested before twilight, because a cell can have both flags when several lights
    // reach it.
    if (!cell || HasAny(cell->lighting, CellLighting::Light) || !IsField(grid, coords)) return 0;
    return HasAny(cell->lighting, CellLighting::Twilight) ? twilight : 1;
}

float GridFog::DarknessAt(glm::vec2 place) const {
    const Grid* grid = Get<Grid>();
    if (!grid || shown.empty()) return 0;
    // Whole numbers are the middles of cells here. The limits keep all four cells that are read
    // within the border: with a size of 5 the highest value is 4.999, which reads cells 4 and 5.
    const glm::vec2 cell = glm::clamp(grid->View().InverseTransformPoint(place) / grid->cellSize,
                                      glm::vec2(-1), glm::vec2(size) - 0.001f);
    const glm::ivec2 first(glm::floor(cell));
    const glm::vec2 part = cell - glm::vec2(first);
    auto at = [&](int x, int y) { return shown[IndexOf(first + glm::ivec2(x, y))]; };
    // Blends along x in both rows, then between the rows. Halfway between a bright and a dark cell
    // of the same row this gives 0.5.
    return std::lerp(std::lerp(at(0, 0), at(1, 0), part.x), std::lerp(at(0, 1), at(1, 1), part.x), part.y);
}

void GridFog::OnFrame() {
    const Grid* grid = Get<Grid>();
    if (!grid) return;
    const bool isNew = size != grid->Size();
    if (isNew) {
        size = grid->Size();
        shown.assign(size_t((size.x + 2) * (size.y + 2)), 0);
    }
    // A new grid takes its darkness at once, since no value has to move by more than 1. Otherwise
    // a frame of 0.05 seconds moves it by 0.14 at the default, so a full change takes seven
    // frames.
    const float step = isNew ? 1 : World::Current().time.Delta() / std::max(seconds, 0.001f);
    for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x) {
            float& now = ShownAt({x, y});
            // Limiting the difference makes the value stop exactly at its target instead of
            // swinging around it.
            now += std::clamp(WantedAt(*grid, {x, y}) - now, -step, step);
        }
    }
}

/// Draws a fan for each square between the middles of four cells, so the darkness blends from cell to cell.
void GridFog::Draw(DrawList& list) {
    const Grid* grid = Get<Grid>();
    if (!grid || shown.empty()) return;
    const Transform& place = grid->Owner().transform;
    const glm::vec2 half(0.5f);
    const Color* ofMaterial = CurrentMaterial() ? CurrentMaterial()->FindColor("color") : nullptr;
    auto at = [&](glm::vec2 cell, float darkness) {
        Color shade = ofMaterial ? *ofMaterial : color;
        shade.a *= darkness;
        const glm::vec2 point = grid->View().TransformPoint(cell * grid->cellSize);
        return DrawVertex{place.ToWorld({point, 0}), {0, 0}, shade.Premultiplied()};
    };
    // Runs up to and including the size, since there is one more square than cells in each
    // direction. The outermost squares use the border.
    for (int y = 0; y <= size.y; ++y) {
        for (int x = 0; x <= size.x; ++x) {
            const float dark[4] = {ShownAt({x - 1, y - 1}), ShownAt({x, y - 1}), ShownAt({x, y}),
                                   ShownAt({x - 1, y})};
            // The fifth point with the average keeps the blend symmetric; two plain triangles
            // would show a crease along their diagonal.
            const float middle = (dark[0] + dark[1] + dark[2] + dark[3]) / 4;
            if (middle <= 0) continue;
            const glm::vec2 corner(x, y);
            const DrawVertex vertices[] = {at(corner - half, middle), at(corner - 1.0f, dark[0]),
                                           at(corner - glm::vec2(0, 1), dark[1]), at(corner, dark[2]),
                                           at(corner - glm::vec2(1, 0), dark[3])};
            constexpr uint16_t triangles[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 1};
            list.AddTriangles({.material = CurrentMaterial()}, vertices, triangles);
        }
    }
}

}  // namespace quib
