/*
 * Rebuilds a list of tiles whenever the grid's lighting is updated and draws that list as textured
 * quads. For each corner where cells meet, the light of the four cells round it becomes one key,
 * and the ShadowTileSet gives the tiles that fit it. One of these is picked at random during the
 * rebuild, not while drawing, so the picture stays the same until the lighting changes again.
 */
#include "spare/battle/FogOnGrid.h"

#include <algorithm>

#include "battle/grid/field/Grid.h"
#include "core/random/Picks.h"
#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/objects/Object.h"
#include "presentation/effects/VisualRandom.h"

namespace quib {

REGISTER_COMPONENT(FogOnGrid)

void FogOnGrid::OnEnabled() {
    if (Grid* grid = Get<Grid>()) WhileEnabled(grid->OnLightingUpdated, &FogOnGrid::UpdateTiles);
}

void FogOnGrid::UpdateTiles() {
    const Grid& grid = *Get<Grid>();
    // Cleared before the check, so that without a tile set the list is empty and the loop in Draw,
    // which uses the set, has no passes.
    tiles.clear();
    if (!shadowTileSet) return;
    // Runs up to and including the size, as there is one more corner than cells along each axis: 3
    // by 2 cells give 4 * 3 = 12 tiles.
    for (int x = 0; x <= grid.Size().x; ++x) {
        for (int y = 0; y <= grid.Size().y; ++y) {
            // With a cell size of 2, corner (0, 0) is at (-1, -1) and corner (1, 1) at (1, 1).
            const glm::vec2 place = (glm::vec2(x, y) - 0.5f) * grid.cellSize;
            Tile tile{shadowTileSet->fallbackTextureIndex, {}, grid.View().TransformPoint(place)};
            if (const auto& fitting = shadowTileSet->Find(LightingAt(grid, {x, y})); !fitting.empty()) {
                const ShadowTileSet::TileDef& chosen = RandomElement(fitting, VisualRandom::Get());
                tile.textureIndex = chosen.textureIndex;
                tile.rotation = chosen.textureRotation;
            }
            tiles.push_back(tile);
        }
    }
}

/// Beyond the edge it is as light as in the nearest cell.
TileLighting FogOnGrid::LightingAt(const Grid& grid, glm::ivec2 corner) {
    auto at = [&](int x, int y, int cornerShift) {
        // In a grid 3 cells wide, corner x = 3 asks for the columns 2 and 3, and both become 2.
        const glm::ivec2 nearest(std::clamp(corner.x + x, 0, grid.Size().x - 1),
                                 std::clamp(corner.y + y, 0, grid.Size().y - 1));
        return ShadowTileSet::ToTileLighting(grid.CellAt(nearest).lighting, cornerShift);
    };
    return at(0, 0, ShadowTileSet::TopRightShift) | at(0, -1, ShadowTileSet::BottomRightShift) |
           at(-1, -1, ShadowTileSet::BottomLeftShift) | at(-1, 0, ShadowTileSet::TopLeftShift);
}

void FogOnGrid::Draw(DrawList& list) {
    const Grid* grid = Get<Grid>();
    if (!grid) return;
    const float half = grid->cellSize / 2;
    for (const Tile& tile : tiles) {
        const auto& textures = shadowTileSet->textureArray;
        const Sprite* texture =
            tile.textureIndex < int(textures.size()) ? textures[tile.textureIndex].Get() : nullptr;
        const SpriteImage* image = texture ? texture->Image(list.PixelsPerUnit()) : nullptr;
        if (!image) continue;
        const glm::vec2 min = image->uv.min, max = image->uv.Max();
        const glm::vec2 uv[] = {min, {max.x, min.y}, max, {min.x, max.y}};
        // The rotation shifts which texture corner each vertex gets: with CW90, vertex 0 takes
        // uv[1] instead of uv[0].
        auto corner = [&](int index, glm::vec2 side) {
            // The tile's position has been through the view already, so only the offset from its
            // centre is transformed here.
            const glm::vec2 place = tile.position + grid->View().TransformPoint(side * half);
            return DrawVertex{grid->Owner().transform.ToWorld({place, 0}),
                              uv[(index + int(tile.rotation)) % 4], Color().Premultiplied()};
        };
        list.AddQuad({image->texture, CurrentMaterial()},
                     {corner(0, {-1, -1}), corner(1, {1, -1}), corner(2, {1, 1}), corner(3, {-1, 1})});
    }
}

}  // namespace quib
