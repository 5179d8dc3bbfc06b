#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "battle/grid/view/GridSorting.h"
#include "engine/drawing/Renderer.h"
#include "spare/battle/ShadowTileSet.h"

namespace quib {

class Grid;

/// Draws the darkness of a level as tiles, one for each corner of a cell, instead of a soft fog. Belongs on
/// the grid's object, beside a GridLighting.
class FogOnGrid : public Renderer {
public:
    FogOnGrid() { sortingLayer = int(GridSorting::Foreground); }

    struct Tile {
        int textureIndex = 0;
        ShadowTileSet::TextureRotation rotation{};
        glm::vec2 position{0};  // on the picture
    };
    /// Row by row along x. The tile at (x, y) lies between the cells (x - 1, y - 1) and (x, y).
    const std::vector<Tile>& Tiles() const { return tiles; }
    void Draw(DrawList& list) override;

    Ref<ShadowTileSet> shadowTileSet;

protected:
    void OnEnabled() override;

private:
    void UpdateTiles();
    static TileLighting LightingAt(const Grid& grid, glm::ivec2 corner);

    std::vector<Tile> tiles;

    BOOST_DESCRIBE_CLASS(FogOnGrid, (Renderer), (shadowTileSet), (), ())
};

}  // namespace quib
