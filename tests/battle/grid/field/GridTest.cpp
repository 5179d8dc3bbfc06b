/*
 * Checks how the grid converts between cells and world points, and what depends on that: the area
 * the camera may show, the rotation of effects and the sorting order of decorations. The expected
 * numbers belong to a field of 8 x 8 cells that stands on a corner, so a step along either axis
 * moves a point both sideways and in depth.
 */
#include "battle/grid/field/Grid.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/field/GridSorted.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {
namespace {

using GridTest = BattleTest;

TEST_F(GridTest, KnowsItsCells) {
    EXPECT_EQ(grid->TryCellAt({-1, 0}), nullptr);
    EXPECT_EQ(grid->TryCellAt({8, 0}), nullptr);
    EXPECT_EQ(grid->TryCellAt({7, 3})->Text(), "[Cell 7x3]");
    EXPECT_THROW(grid->CellAt({0, 8}), std::out_of_range);
}

TEST_F(GridTest, TheFieldLiesOnTheGround) {
    const glm::vec3 point = grid->WorldPointForCell({2, 1});
    // World x grows with both coordinates, (2 + 1) * 1.28, while z follows their difference, (1 -
    // 2) * 0.905.
    EXPECT_NEAR(point.x, 3 * 1.28f, 1e-4f);
    EXPECT_NEAR(point.y, 0, 1e-4f);
    EXPECT_NEAR(point.z, -0.905f, 1e-3f);
    EXPECT_EQ(grid->CellForWorldPoint(point), &At({2, 1}));
    EXPECT_EQ(grid->CellForWorldPoint(grid->WorldPointForCell({2, -1})), nullptr);
    // Points beside the field have coordinates but no cell, so a caller that needs a cell must
    // expect nullptr.
    EXPECT_EQ(grid->UnboundedCoordsForWorldPoint(grid->WorldPointForCell({2, -1})), glm::ivec2(2, -1));
}

TEST_F(GridTest, TheCameraMayLookALittleBeyondTheField) {
    auto& blueprint = *grid->blueprint;
    const Rect field = grid->GetCameraWorldRect();
    EXPECT_NEAR(field.min.x, -1.28f, 1e-4f);
    EXPECT_NEAR(field.size.x, 8 * 2.56f, 1e-3f);
    EXPECT_NEAR(field.size.y, 8 * 1.81f, 1e-2f);
    EXPECT_NEAR(field.Center().y, 0, 1e-4f);

    // The limits widen the rectangle on each side separately: left and bottom lower its minimum,
    // right and top raise its maximum.
    blueprint.cameraLimits = {.left = 1, .right = 2, .top = 3, .bottom = 4};
    const Rect seen = grid->GetCameraWorldRect();
    EXPECT_NEAR(seen.min.x, field.min.x - 1, 1e-4f);
    EXPECT_NEAR(seen.min.y, field.min.y - 4, 1e-4f);
    EXPECT_NEAR(seen.Max().x, field.Max().x + 2, 1e-4f);
    EXPECT_NEAR(seen.Max().y, field.Max().y + 3, 1e-4f);
}

TEST_F(GridTest, EffectsPointAlongTheGrid) {
    auto& arrow = Template<GridSorted>("arrow").Owner();
    struct Case {
        glm::ivec2 direction;
        glm::ivec2 target;
    };
    for (const Case& one : {Case{{1, 0}, {4, 3}}, Case{{-1, 0}, {2, 3}}, Case{{0, 1}, {3, 4}},
                            Case{{0, -1}, {3, 2}}, Case{{1, 1}, {3, 4}}}) {
        Object& copy = grid->InstantiateInCell(arrow, {3, 3}, one.direction);
        EXPECT_TRUE(copy.IsActiveInTree());
        EXPECT_EQ(copy.Get<SortingGroup>()->sortingOrder, grid->View().SortingOrderForCell({3, 3}));
        // The local x axis of the copy has to point along the direction, so a point a little ahead
        // on it lies in the neighbor cell. The diagonal {1, 1} is treated like up.
        const glm::vec3 ahead = copy.transform.ToWorld({GridView::pictureCellSize * 0.866f, 0, 0});
        EXPECT_EQ(grid->CellForWorldPoint(ahead), &At(one.target));
    }
}

TEST_F(GridTest, DecorationsSortThemselvesWhenTheLevelStarts) {
    auto place = [&](glm::ivec2 coords) -> SpriteRenderer& {
        auto& renderer = Make<SpriteRenderer>("plant", &grid->Owner());
        renderer.Owner().transform.SetLocalPosition(grid->LocalPointForCell(coords));
        renderer.Owner().Add<GridSorted>();
        return renderer;
    };
    auto& inside = place({2, 5});
    auto& below = place({3, -2});
    auto& moved = place({1, 1});
    // An order set by hand must survive the start of the level, although the plant still stands at
    // {1, 1}.
    moved.Get<GridSorted>()->Sort(*grid, {4, 4});
    battle.SetCurrentPhase(Phase::Traps);
    EXPECT_EQ(inside.sortingOrder, 0);
    battle.SetCurrentPhase(Phase::LevelStart);
    EXPECT_EQ(inside.sortingOrder, grid->View().SortingOrderForCell({2, 5}));
    // Below the field there is no cell to sort by; such a decoration gets the largest 16 bit
    // number.
    EXPECT_EQ(below.sortingOrder, 32767);
    EXPECT_EQ(moved.sortingOrder, grid->View().SortingOrderForCell({4, 4}));
}

}  // namespace
}  // namespace quib
