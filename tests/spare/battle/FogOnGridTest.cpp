/*
 * Checks how the fog chooses its tiles from the light of the cells. Tiles lie on the corners
 * between cells, so a grid of 2 x 2 cells has 3 x 3 of them. A lamp is moved through the four
 * cells, and each time the middle tile must be the same picture turned by another quarter, while
 * the tiles at the outer corners show how the edge is treated.
 */
#include "spare/battle/FogOnGrid.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/lighting/GridLighting.h"
#include "battle/grid/lighting/LightModule.h"

namespace quib {
namespace {

// Makes OnLoaded callable from here, because this set is filled in code and not loaded from a
// file.
struct Tiles : ShadowTileSet {
    using ShadowTileSet::OnLoaded;
};

/// The middle one of nine tiles has a cell in each quarter.
TEST_F(BattleTest, TilesOfDarknessFitTheFourCellsAroundThem) {
    constexpr int none = 9, lit = 1, oneCorner = 2;
    Tiles set;
    set.fallbackTextureIndex = none;
    const auto light = CellLighting::Light;
    set.tiles = {
        {lit, light, light, light, light},
        {.textureIndex = oneCorner, .topRight = light, .rotation = ShadowTileSet::TileRotation::All}};
    // Has to come after the tiles are filled in.
    set.OnLoaded();
    Draw({"..", ".."});
    grid->Owner().Add<GridLighting>();
    auto& fog = grid->Owner().Add<FogOnGrid>();
    fog.shadowTileSet = &set;
    auto& lamp = Place<CellElement>({1, 1}, [](CellElement& lamp) { lamp.Owner().Add<LightModule>(); });

    using Rotation = ShadowTileSet::TextureRotation;
    const struct {
        glm::ivec2 lampAt;
        Rotation rotation;
        glm::ivec2 outerCorner;
    } cases[] = {{{1, 1}, Rotation::None, {2, 2}},
                 {{1, 0}, Rotation::CW90, {2, 0}},
                 {{0, 0}, Rotation::CW180, {0, 0}},
                 {{0, 1}, Rotation::CW270, {0, 2}}};
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << one.lampAt.x << ", " << one.lampAt.y);
        // The same lamp moves from cell to cell, so only one cell is lit at a time.
        At(one.lampAt).AddElement(lamp);
        RunFrames(1);
        // The tiles are stored column by column: corner (1, 2) has index 1 * 3 + 2 = 5.
        auto tileAt = [&](glm::ivec2 corner) { return fog.Tiles().at(corner.x * 3 + corner.y); };
        EXPECT_EQ(tileAt({1, 1}).textureIndex, oneCorner);
        EXPECT_EQ(tileAt({1, 1}).rotation, one.rotation);
        EXPECT_EQ(tileAt(one.outerCorner).textureIndex, lit) << "beyond the edge it is as light as before it";
        // The corner opposite the lamp touches only a dark cell, for which the set has no tile, so
        // the fallback is used.
        EXPECT_EQ(tileAt(glm::ivec2(2) - one.outerCorner).textureIndex, none);
    }
}

}  // namespace
}  // namespace quib
