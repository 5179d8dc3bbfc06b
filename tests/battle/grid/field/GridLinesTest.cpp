/*
 * Checks how lines, sweeps and areas run over the battle field, and how ranged attacks judge
 * cells. Line and Places turn the visited cells into plain lists of coordinates, so a comparison
 * covers their order as well as their choice. The last test joins the parts: an attack values a
 * cell by distance and free line, and FindPath uses that value to choose where the shooter stands.
 */
#include "battle/grid/field/GridLines.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/traversal/GridAreas.h"
#include "battle/grid/traversal/RangedAttack.h"

namespace quib::GridTraversal {
namespace {

using GridLinesBattleTest = BattleTest;

using Way = std::vector<glm::ivec2>;

/// The cells on a line from {0, 0}, up to the blocked one.
Way Line(glm::ivec2 end, glm::ivec2 blocked = {-99, -99}) {
    Way way;
    glm::ivec2 last;
    // The start cell is not offered to the callback. A refused cell isn't recorded, but at a
    // corner the line may still go around it.
    const bool arrived = ObliqueRaycast({0, 0}, end, last, [&](glm::ivec2 coords) {
        if (coords == blocked) return false;
        way.push_back(coords);
        return true;
    });
    EXPECT_EQ(arrived, last == end);
    return way;
}

TEST(GridLinesTest, SlantedLinesGoInSteps) {
    EXPECT_EQ(Line({2, 1}), Way({{1, 0}, {1, 1}, {2, 1}}));
    EXPECT_EQ(Line({-1, -3}), Way({{0, -1}, {-1, -1}, {-1, -2}, {-1, -3}}));
    EXPECT_EQ(Line({0, 0}), Way());
    EXPECT_EQ(Line({1, 1}, {1, 0}), Way({{0, 1}, {1, 1}})) << "through a corner there are two ways";
    EXPECT_EQ(Line({2, 1}, {1, 1}), Way({{1, 0}}));
    for (int x = -9; x <= 9; ++x)
        for (int y = -9; y <= 9; ++y)
            EXPECT_EQ(Line({x, y}).size(), size_t(std::abs(x) + std::abs(y)));
}

TEST_F(GridLinesBattleTest, StraightLinesEndBeforeObstacles) {
    auto isFree = [](Cell& cell) { return cell.ElementCount() == 0; };
    Place<CellElement>({5, 1});
    EXPECT_EQ(Linecast(&At({1, 1}), Right, 0, isFree), &At({1, 1}));
    EXPECT_EQ(Linecast(&At({1, 1}), Right, 9, isFree), &At({4, 1}));
    // Linecast falls back to its start cell, but Raycast gives nullptr if not even the first step
    // is possible, as from {0, 1} to the left.
    EXPECT_EQ(Raycast(At({1, 1}), Right, 1, isFree), &At({2, 1}));
    EXPECT_EQ(Raycast(At({1, 1}), Left, 5, isFree), &At({0, 1}));
    EXPECT_EQ(Raycast(At({0, 1}), Left, 5, isFree), nullptr);
    EXPECT_THROW(Raycast(At({1, 1}), {1, 1}, 5, isFree), std::invalid_argument);
}

TEST_F(GridLinesBattleTest, ASweepCountsTheStepsOfWhatStopsItToo) {
    auto& slider = Place<CellElement>({0, 0});
    Place<CellElement>({3, 0});
    int distance = 0;
    // The third step would enter the occupied cell {3, 0}, so the slider gets to {2, 0} and the
    // maximum int tells that it was stopped. Two steps end before the obstacle and count as 2.
    EXPECT_EQ(SweepTest(slider, Right, 3, &distance), &At({2, 0}));
    EXPECT_EQ(distance, std::numeric_limits<int>::max());
    EXPECT_EQ(SweepTest(slider, Right, 2, &distance), &At({2, 0}));
    EXPECT_EQ(distance, 2);
    EXPECT_EQ(SweepTest(slider, Right, 0, &distance), nullptr);
    EXPECT_EQ(distance, 0);
}

Way Places(const PooledList<Cell*>& cells, glm::ivec2 origin = {0, 0}) {
    Way way;
    for (Cell* cell : cells)
        way.push_back(cell->coords - origin);
    return way;
}

TEST_F(GridLinesBattleTest, AreasComeColumnByColumn) {
    EXPECT_EQ(Places(IterateCellsWithinRange(At({3, 3}), 1), {3, 3}),
              Way({{-1, 0}, {0, -1}, {0, 0}, {0, 1}, {1, 0}}));
    EXPECT_EQ(Places(IterateCellsWithinRange(At({0, 0}), 1, 2)),
              Way({{0, 1}, {0, 2}, {1, 0}, {1, 1}, {2, 0}}));

    auto& large = Place<CellElement>({3, 3}, [](CellElement& element) { element.multiCell = {{1, 0}}; });
    EXPECT_EQ(Places(IterateCellsWithinRange(large, 1), {3, 3}), Way({{0, 0}, {1, -1}, {1, 1}, {2, 0}}));
    EXPECT_EQ(Places(IterateNeighborCells(large, Right), {3, 3}), Way({{2, 0}}));
    EXPECT_EQ(Places(IterateNeighborCells(large, Up), {3, 3}), Way({{0, 1}, {1, 1}}));
}

TEST(RangedAttackTest, HitsAheadAndALittleBeside) {
    EXPECT_EQ(NonRangedAttack.AttackDistance({2, 2}, {2, 3}), 1);
    EXPECT_EQ(NonRangedAttack.AttackDistance({2, 2}, {3, 3}), -1);
    EXPECT_EQ(NonRangedAttack.AttackDistance({2, 2}, {2, 2}), -1);
    const RangedAttack slingshot{.minRange = 2, .maxRange = 4, .maxLateralOffset = 1};
    EXPECT_EQ(slingshot.AttackDistance({0, 0}, {3, 1}), 4);
    // {1, 1} is two steps away, as many as minRange, and still refused: the number of steps alone
    // doesn't decide.
    EXPECT_EQ(slingshot.AttackDistance({0, 0}, {1, 1}), -1);
    EXPECT_EQ(slingshot.AttackDistance({0, 0}, {5, 0}), -1);
}

TEST_F(GridLinesBattleTest, ShootersGoWhereTheyHaveAFreeLine) {
    auto& shooter = Place<CellElement>({0, 0});
    Place<CellElement>({6, 0});
    RangedAttack attack{.minRange = 2, .maxRange = 4, .distanceCost = 0.5f, .blocking = Blocking::Attack};
    // The shooter stays at {0, 0}; the cell is valued as the end of a path. From {2, 0} the target
    // is 4 away, 2 more than minRange, at 0.5 each: 1. A negative cost counts down from maxRange
    // instead: at {4, 0} that is 4 - 2 = 2 steps, again 1.
    auto valueAt = [&](glm::ivec2 coords) {
        return ReachCellWithRange(attack)(shooter, {At(coords), 0, 0}, {6, 0});
    };
    EXPECT_EQ(valueAt({2, 0}), 1);  // two steps farther than necessary
    attack.distanceCost = -0.5f;
    EXPECT_EQ(valueAt({4, 0}), 1);  // two steps nearer than necessary
    EXPECT_EQ(valueAt({5, 0}), CannotReach);

    auto& wall = Place<CellElement>({5, 0});
    wall.blocking = Blocking::Attack;
    EXPECT_EQ(valueAt({4, 0}), CannotReach);
    At({5, 0}).enabled = false;
    EXPECT_EQ(valueAt({4, 0}), 1) << "nothing in a hole stops a shot";
    At({5, 0}).enabled = true;
    // The wall stops shots along the row from the left, and {7, 0} is nearer than minRange. In the
    // free column of the target, {6, 2} is just two steps away.
    EXPECT_EQ(FindPath(shooter, At({0, 0}), &At({6, 0}), ReachCellWithRange(attack)).back().coords,
              glm::ivec2(6, 2));
}

}  // namespace
}  // namespace quib::GridTraversal
