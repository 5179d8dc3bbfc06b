/*
 * Draws a floor with gaps and checks how many tiles appear and in which order. The pictures load
 * over several frames, so drawing is repeated until the count is complete.
 */
#include "battle/grid/rendering/GridFloor.h"

#include "battle/grid/BattleTest.h"
#include "engine/data/Assets.h"
#include "engine/drawing/DrawList.h"

namespace quib {
namespace {

using GridFloorTest = BattleTest;

TEST_F(GridFloorTest, TilesCoverTheSidesOfThoseBehindThem) {
    world.assets.SetFolder("content");
    auto& floor = Make<GridFloor>();
    // The rows have 4, 5 and 2 cells, hence 11 tiles.
    floor.grid = &Draw({".. ..", ".....", "..   "});
    floor.tiles = "field/tile-night-";
    floor.map = {"ab ca", "b?é"};  // missing cells and unknown letters get a plain tile
    DrawList list;
    auto draw = [&] {
        list.Start({.right = {1, 0, 0}, .up = {0, 0, 1}, .ahead = {0, -1, 0}, .halfSize = {50, 50}});
        floor.Draw(list);
        list.Sort();
        // A tile is a quad of two triangles, which makes six indices.
        return list.Indices().size() / 6;
    };
    for (int i = 0; i < 500 && draw() < 11; ++i)
        RunFrames(1);  // until all pictures are loaded
    ASSERT_EQ(draw(), 11u);
    float last = 1000;
    for (size_t i = 0; i < list.Indices().size(); i += 6) {
        const float height = list.Vertices()[list.Indices()[i]].position.z;
        // Sorted tiles may not rise from one to the next, so those further back come first. The
        // tolerance allows for rounding within a row.
        EXPECT_LE(height, last + 1e-4f);
        last = height;
    }
}

}  // namespace
}  // namespace quib
