/*
 * Checks the arithmetic on cell coordinates that needs no field, and then the variants for
 * elements that cover several cells. Many cases are ties, because there the choice of a direction
 * or a path is a matter of convention that callers can come to rely on.
 */
#include "battle/grid/field/GridTraversal.h"

#include "battle/grid/BattleTest.h"

namespace quib::GridTraversal {
namespace {

using GridTraversalBattleTest = BattleTest;

using Way = std::vector<glm::ivec2>;

TEST(GridTraversalTest, Distances) {
    EXPECT_EQ(ManhattanDistance({1, 1}, {3, -2}), 5);
    // Of the offsets 2 and -3, the Manhattan distance adds the lengths to 5, and this one takes
    // the longer, 3.
    EXPECT_EQ(OffsetDistance({1, 1}, {3, -2}), 3);
    EXPECT_EQ(AxisDistance({1, 1}, {1, 4}), 3);
    EXPECT_EQ(AxisDistance({1, 1}, {2, 4}), -1);
}

TEST(GridTraversalTest, DirectionsFollowTheLongerWay) {
    struct Case {
        glm::ivec2 end, prefer, expected;
    };
    // The preferred direction matters just for a tie: {-3, 1} goes left even if up is preferred. A
    // tie without preference goes sideways, and no distance gives no direction.
    for (const Case& one :
         {Case{{1, -3}, Right, Down}, Case{{-3, 1}, Up, Left}, Case{{2, 2}, Up, Up},
          Case{{2, 2}, Right, Right}, Case{{2, -2}, NoDirection, Right}, Case{{0, 0}, Up, NoDirection}})
        EXPECT_EQ(DirectionTo({0, 0}, one.end, one.prefer), one.expected) << one.end.x << " " << one.end.y;
}

TEST(GridTraversalTest, AnglesAndDirections) {
    for (glm::ivec2 direction : CardinalDirections)
        EXPECT_EQ(DirectionForAngle(AngleForDirection(direction)), direction);
    // Diagonals belong to up and down, so up reaches from 45 to 135 degrees, both included.
    EXPECT_EQ(DirectionForAngle(45), Up);
    EXPECT_EQ(DirectionForAngle(-45), Down);
    EXPECT_EQ(DirectionForAngle(135), Up);
    EXPECT_EQ(DirectionForAngle(136), Left);
}

TEST(GridTraversalTest, OffsetsTurnWithTheirOwner) {
    EXPECT_EQ(RotateToDirection({1, 2}, Up), glm::ivec2(1, 2));
    // Offsets are written for an owner that looks up. Turned to the right, {x, y} becomes {y, -x},
    // here {2, -1}.
    EXPECT_EQ(RotateToDirection({1, 2}, Right), glm::ivec2(2, -1));
    EXPECT_EQ(RotateToDirection({1, 2}, Down), glm::ivec2(-1, -2));
    EXPECT_EQ(RotateToDirection({1, 2}, Left), glm::ivec2(-2, 1));
    for (glm::ivec2 direction : CardinalDirections)
        EXPECT_EQ(InverseRotateToDirection(RotateToDirection({1, 2}, direction), direction),
                  glm::ivec2(1, 2));
    EXPECT_THROW(RotateToDirection({1, 2}, {1, 1}), std::invalid_argument);
    EXPECT_THROW(InverseRotateToDirection({1, 2}, {0, 0}), std::invalid_argument);
}

TEST(GridTraversalTest, ClampsOffsetsToARange) {
    // The range counts steps along both axes: {3, 1} has 4 and is cut to 2. {-2, -4} has 6 and is
    // halved to 3, which keeps its slope. A zero offset has no slope to stretch, so it stays below
    // the minimum.
    EXPECT_EQ(ClampToRange({3, 1}, 1, 2), glm::ivec2(2, 0));
    EXPECT_EQ(ClampToRange({0, 0}, 1, 3), glm::ivec2(0, 0));
    EXPECT_EQ(ClampToRange({-1, 0}, 2, 5), glm::ivec2(-2, 0));
    EXPECT_EQ(ClampToRange({1, -2}, 1, 3), glm::ivec2(1, -2));
    EXPECT_EQ(ClampToRange({-2, -4}, 1, 3), glm::ivec2(-1, -2));
}

TEST(GridTraversalTest, DirectPathsHaveOneCorner) {
    EXPECT_EQ(DirectPath({0, 0}, {3, 1}), Way({{0, 0}, {1, 0}, {2, 0}, {3, 0}, {3, 1}}));
    EXPECT_EQ(DirectPath({0, 0}, {3, 1}, true), Way({{0, 0}, {0, 1}, {1, 1}, {2, 1}, {3, 1}}));
    // The longer axis goes first unless the flag reverses that; in a tie the path starts
    // vertically.
    EXPECT_EQ(DirectPath({0, 0}, {-2, 2}), Way({{0, 0}, {0, 1}, {0, 2}, {-1, 2}, {-2, 2}}));
    EXPECT_EQ(DirectPath({1, 1}, {1, 1}), Way({{1, 1}}));
}

TEST_F(GridTraversalBattleTest, ChanceStaysInItsRange) {
    for (int i = 0; i < 200; ++i) {
        const int length = ManhattanDistance({0, 0}, RandomOffset(2, 4));
        EXPECT_TRUE(2 <= length && length <= 4);
        EXPECT_NO_THROW(ExpectDirection(RandomDirection()));
    }
}

TEST_F(GridTraversalBattleTest, LargeElementsCountFromTheirNearestCell) {
    auto& large =
        Place<CellElement>({1, 1}, [](CellElement& element) { element.multiCell = {{1, 0}, {2, 0}}; });
    auto& small = Place<CellElement>({4, 4});
    EXPECT_EQ(ManhattanDistance(large, small), 4);
    EXPECT_EQ(AxisDistance(large, {3, 6}), 5);
    // Without a common row or column, elements get the maximum int, whereas two plain coordinates
    // get -1.
    EXPECT_EQ(AxisDistance(large, small), std::numeric_limits<int>::max());
    EXPECT_EQ(DirectionTo(large, {4, 4}), Up);  // seen from its main cell, right would be just as far
}

TEST_F(GridTraversalBattleTest, TheAnchorIsTheForemostCellAndThenTheLeftmost) {
    std::vector<Cell*> cells{&At({0, 2}), &At({1, 2}), &At({1, 1})};
    EXPECT_EQ(FindAnchorInDirection(cells, Up), cells[0]);
    EXPECT_EQ(FindAnchorInDirection(cells, Down), cells[2]);
    // Leftmost is meant as seen in the direction: looking right, {1, 2} and {1, 1} are both in
    // front, and the upper one is on the left.
    EXPECT_EQ(FindAnchorInDirection(cells, Right), cells[1]);
    EXPECT_EQ(FindAnchorInDirection(cells, Left), cells[0]);
    EXPECT_EQ(FindAnchorInDirection({}, Up), nullptr);
}

}  // namespace
}  // namespace quib::GridTraversal
