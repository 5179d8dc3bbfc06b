/*
 * Checks how lamps light the cells around them, when listeners hear of it, and how the fog draws
 * what remains dark. Lighting is brought up to date as frames run, so the tests change lamps
 * first, run frames and look at the cells afterwards. GridLighting has to be added to the grid for
 * a dark level; without it, lamps remove their own light modules.
 */
#include "battle/grid/lighting/GridLighting.h"

#include <glm/geometric.hpp>

#include "battle/grid/BattleTest.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/lighting/GridFog.h"
#include "battle/grid/lighting/LightModule.h"
#include "engine/TestListener.h"
#include "engine/drawing/DrawList.h"

namespace quib {
namespace {

class GridLightingTest : public BattleTest {
protected:
    CellElement& PlaceLamp(glm::ivec2 coords) {
        return Place<CellElement>(coords, [](CellElement& lamp) {
            lamp.Owner().Add<LightModule>([](LightModule& light) {
                light.range = 1;
                light.twilightRange = 2;
            });
        });
    }
    /// The light in a row of the field: # is light, + is twilight.
    std::string Row(int y) {
        std::string row;
        for (int x = 0; x < grid->Size().x; ++x) {
            // A cell can be in the light of one lamp and the twilight of another, so light is
            // asked for first.
            const CellLighting lighting = At({x, y}).lighting;
            row += HasAny(lighting, CellLighting::Light)      ? '#'
                   : HasAny(lighting, CellLighting::Twilight) ? '+'
                                                              : '.';
        }
        return row;
    }
};

TEST_F(GridLightingTest, LampsLightTheCellsAroundThem) {
    grid->Owner().Add<GridLighting>();
    CellElement& lamp = PlaceLamp({2, 2});
    CellElement& other = PlaceLamp({5, 2});
    RunFrames(1);
    EXPECT_EQ(Row(2), "+######+");
    // Ranges count steps along both axes. One row above the lamps a step is already spent, so just
    // x = 2 and x = 5 are light, with twilight on both sides.
    EXPECT_EQ(Row(3), ".+#++#+.");

    At({0, 0}).AddElement(lamp);
    other.Get<LightModule>()->SetEnabled(false);
    RunFrames(1);
    EXPECT_EQ(Row(2), "+.......") << "one has gone, the other is off";
    EXPECT_EQ(Row(0), "##+.....");
    other.Get<LightModule>()->SetEnabled(true);
    lamp.Owner().Destroy();
    RunFrames(2);
    // {5, 0} is two steps from the second lamp, which is on again; nothing is left of the first.
    EXPECT_EQ(Row(0), ".....+..");
}

TEST_F(GridLightingTest, ListenersHearOfEachChangeOnce) {
    int looks = 0;
    grid->Owner().Add<GridLighting>();
    const TestListener ghost(grid->OnLightingUpdated, [&] { ++looks; });
    RunFrames(3);
    EXPECT_EQ(looks, 1) << "it is dark without a lamp, too";
    PlaceLamp({2, 2});
    PlaceLamp({5, 2});
    RunFrames(3);
    // Both lamps together cause one more update, not one each.
    EXPECT_EQ(looks, 2);
}

TEST_F(GridLightingTest, InALevelThatIsLightNobodyNeedsALamp) {
    const Ref<LightModule> light = PlaceLamp({2, 2}).Get<LightModule>();
    RunFrames(2);
    EXPECT_FALSE(light);
}

TEST_F(GridLightingTest, TheDarkIsDrawnWhereNoLampShines) {
    grid->Owner().Add<GridLighting>();
    auto& fog = grid->Owner().Add<GridFog>();
    PlaceLamp({2, 2});
    RunFrames(3);
    DrawList list;
    list.Start({});
    fog.Draw(list);
    const auto darkness = [&](glm::ivec2 coords) {
        // The top byte of a color is its opacity. Of the vertices at the center of the cell the
        // most opaque counts, and a cell without vertices counts as clear.
        uint32_t darkest = 0;
        for (const DrawVertex& vertex : list.Vertices())
            if (glm::distance(vertex.position, grid->WorldPointForCell(coords)) < 0.01f)
                darkest = std::max(darkest, vertex.color >> 24);
        return darkest;
    };
    EXPECT_EQ(darkness({2, 2}), 0u);
    // {6, 6} is 8 steps from the lamp and fully outside its ranges, {4, 2} is 2 steps away, at the
    // edge of the twilight.
    EXPECT_GT(darkness({6, 6}), darkness({4, 2})) << "twilight lies between them";
    EXPECT_GT(darkness({4, 2}), 0u);
}

}  // namespace
}  // namespace quib
