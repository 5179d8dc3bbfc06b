#include "battle/grid/traversal/FindPath.h"

#include <queue>

#include "battle/grid/BattleTest.h"
#include "engine/basics/Random.h"

namespace quib::GridTraversal {
namespace {

using FindPathTest = BattleTest;

/// Walls, digits for the cost of a cell, and letters for possible goals. The search itself needs no grid.
struct DrawnMap {
    glm::ivec2 Size() const { return {rows.front().size(), rows.size()}; }
    char At(glm::ivec2 coords) const { return rows[coords.y][coords.x]; }
    Cost CostOf(glm::ivec2 coords, bool willStop) const {
        const char letter = At(coords);
        if (letter == '#' || (letter == '!' && willStop)) return ImpassableCost;
        return {.step = 2, .pathfinding = letter > '0' && letter <= '9' ? float(letter - '0') : 1};
    }
    float ReachValue(glm::ivec2 coords, float, int) const {
        const char letter = At(coords);
        return letter == 'x' || letter == '!' ? 0 : letter == 'X' ? 5 : CannotReach;
    }

    std::vector<std::string> rows;  // from y = 0 upwards
};

Path Find(const std::vector<std::string>& rows, const glm::ivec2* target = nullptr) {
    const DrawnMap map{rows};
    return PathSearch(map).Find({0, 0}, target);
}

TEST(PathSearchTest, GoesAroundExpensiveCells) {
    const glm::ivec2 target(2, 0);
    const Path path = Find({".9x",  //
                            "..."},
                           &target);
    EXPECT_EQ(path, std::vector<PathNode>({{{0, 0}, 0}, {{0, 1}, 2}, {{1, 1}, 4}, {{2, 1}, 6}, {{2, 0}, 8}}));
    EXPECT_EQ(Find({".2x", "..."}, &target).size(), 3u);
}

TEST(PathSearchTest, EndsWhereItIsCheapestToEnd) {
    EXPECT_EQ(Find({".X.....x"}).back().coords, glm::ivec2(1, 0));
    EXPECT_EQ(Find({".X...x"}).back().coords, glm::ivec2(5, 0));
    EXPECT_EQ(Find({".!x"}).back().coords, glm::ivec2(2, 0)) << "nobody may stop on the first one";
    EXPECT_EQ(Find({"x.x"}), std::vector<PathNode>({{{0, 0}, 0}}));
    EXPECT_TRUE(Find({"..#x", "..##"}).empty());
}

/// Compares with a search too simple to be wrong: on random maps, both have to find equally cheap paths.
TEST_F(FindPathTest, FindsTheCheapestWayOverAnyMap) {
    Random& random = World::Current().random;
    for (int round = 0; round < 300; ++round) {
        std::vector<std::string> rows(7, std::string(9, '.'));
        for (std::string& row : rows)
            for (char& letter : row)
                letter = "...1357##"[random.Range(0, 9)];
        rows[0][0] = '.';
        const glm::ivec2 target(random.Range(1, 9), random.Range(0, 7));
        rows[target.y][target.x] = 'x';
        const DrawnMap map{rows};

        std::vector<float> best(9 * 7, CannotReach);
        best[0] = 0;
        for (size_t i = 0; i < best.size(); ++i)  // as many rounds as the longest path has cells
            for (int x = 0; x < 9; ++x)
                for (int y = 0; y < 7; ++y)
                    for (glm::ivec2 step : CardinalDirections) {
                        const glm::ivec2 to = glm::ivec2(x, y) + step;
                        if (to.x < 0 || to.y < 0 || to.x >= 9 || to.y >= 7) continue;
                        float& known = best[to.y * 9 + to.x];
                        known = std::min(known, best[y * 9 + x] + map.CostOf(to, false).pathfinding);
                    }

        for (const glm::ivec2* hint : {&target, static_cast<const glm::ivec2*>(nullptr)}) {
            const Path path = PathSearch(map).Find({0, 0}, hint);
            float cost = path.empty() ? CannotReach : 0;
            for (size_t i = 1; i < path.size(); ++i) {
                EXPECT_EQ(ManhattanDistance(path[i - 1].coords, path[i].coords), 1);
                cost += map.CostOf(path[i].coords, false).pathfinding;
            }
            EXPECT_EQ(cost, best[target.y * 9 + target.x]) << "round " << round;
        }
    }
}

TEST_F(FindPathTest, ElementsWalkAroundEachOther) {
    auto& walker = Place<CellElement>({0, 0});
    for (int y = 0; y < 7; ++y)
        Place<CellElement>({2, y});
    EXPECT_EQ(FindPath(walker, At({0, 0}), &At({4, 0})).back().steps, 18);
    EXPECT_TRUE(FindPath(walker, At({0, 0}), &At({2, 0})).empty());
    EXPECT_EQ(FindPath(walker, At({0, 0}), &At({2, 0}), ReachCellOverlapNeighbor).back().coords,
              glm::ivec2(1, 0));
    At({2, 7}).enabled = false;
    EXPECT_TRUE(FindPath(walker, At({0, 0}), &At({4, 0})).empty());
}

TEST_F(FindPathTest, ALargeElementNeedsRoomForAllOfIt) {
    auto& walker = Place<CellElement>({0, 0}, [](CellElement& element) { element.multiCell = {{0, 1}}; });
    Place<CellElement>({3, 1});
    const Path path = FindPath(walker, At({0, 0}), &At({6, 0}));
    EXPECT_EQ(path.back().steps, 10) << "it has to pass above";
    EXPECT_EQ(FindPath(walker, At({0, 0}), &At({5, 1}), ReachCellOverlap).back().steps, 8);
    EXPECT_TRUE(FindPath(walker, At({0, 0}), &At({0, 7})).empty());
}

}  // namespace
}  // namespace quib::GridTraversal
