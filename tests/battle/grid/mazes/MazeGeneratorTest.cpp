/*
 * Runs the maze generator and judges its result as text or by a flood fill, then builds walls from
 * a maze made by hand. Drawn turns cells into characters, which are compared with a picture or
 * counted. CountReachable walks in from the left column, so it suits mazes whose left side stays
 * open.
 */
#include "battle/grid/mazes/MazeGenerator.h"

#include <algorithm>

#include "battle/grid/BattleTest.h"
#include "engine/basics/Random.h"

namespace quib {
namespace {

using MazeGeneratorTest = BattleTest;

using namespace MazeGenerator;

/// Draws the maze, top row first.
std::string Drawn(const Maze& maze) {
    // The cell's value is the index into the characters, so Open must be 0, a horizontal wall 1, a
    // vertical one 2 and a crossing of both 3.
    std::string text;
    for (int y = maze.Size().y - 1; y >= 0; --y, text += "\n")
        for (int x = 0; x < maze.Size().x; ++x)
            text += ".-|+"[int(maze.At({x, y}))];
    return text;
}

// Floods the maze breadth first from the open cells of column 0. The list of found cells doubles
// as the queue, and its final length is the result.
int CountReachable(const Maze& maze) {
    std::vector<glm::ivec2> open;
    std::vector<bool> seen(size_t(maze.Size().x) * maze.Size().y);
    auto enter = [&](glm::ivec2 at) {
        if (at.x < 0 || at.y < 0 || at.x >= maze.Size().x || at.y >= maze.Size().y) return;
        // Marking a cell as seen before it is queued keeps it from being counted twice when
        // several neighbours lead to it.
        if (maze.At(at) != MazeCell::Open || seen[at.x * maze.Size().y + at.y]) return;
        seen[at.x * maze.Size().y + at.y] = true;
        open.push_back(at);
    };
    for (int y = 0; y < maze.Size().y; ++y)
        enter({0, y});
    // The loop goes by index and asks for the size anew, because enter appends to the list while
    // it is being walked, which could invalidate iterators.
    for (size_t i = 0; i < open.size(); ++i)
        for (glm::ivec2 step : {glm::ivec2(1, 0), {0, 1}, {-1, 0}, {0, -1}})
            enter(open[i] + step);
    return int(open.size());
}

TEST_F(MazeGeneratorTest, EveryRoomOfAMazeCanBeReached) {
    const Params params{.outerSides = MazeSides::RightClosed | MazeSides::TopClosed | MazeSides::BottomClosed,
                        .wallDistance = {3, 5}};
    int mazesWithWalls = 0;
    for (int seed = 0; seed < 200; ++seed) {
        // Seeding the world's generator makes a maze repeatable, so the seed in the message is
        // enough to get a failing one back.
        World::Current().random.Seed(seed);
        const Maze maze = MazeGenerator::Run({15, 12}, params, 50);
        const std::string drawn = Drawn(maze);
        const auto openCells = std::ranges::count(drawn, '.');
        EXPECT_EQ(CountReachable(maze), openCells) << "from the left, seed " << seed << "\n" << drawn;
        mazesWithWalls += openCells < 15 * 12;
    }
    // A field without walls would pass the reachability check trivially. More than 190 of the 200
    // must therefore have fewer than 15 * 12 = 180 open cells.
    EXPECT_GT(mazesWithWalls, 190);
    TakeErrors();  // failed attempts are logged
}

TEST_F(MazeGeneratorTest, WallsStandWhereTheyAreMeantTo) {
    // Equal bounds for the distance and chances of 0 or 1 leave nothing to luck, so the picture
    // can be compared literally. Three open cells precede the wall, which puts it in column 3 and
    // row 3.
    Params params{
        .wallDistance = {3, 3}, .doorSize = 1, .closedChance = 1, .removedChance = 0, .doorChance = 0};
    params.outerSides = MazeSides(15);
    EXPECT_EQ(Drawn(MazeGenerator::Run({8, 7}, params)),
              "...|....\n"
              "...|....\n"
              "...|....\n"
              "---+----\n"
              "...|....\n"
              "...|....\n"
              "...|....\n");
}

TEST_F(MazeGeneratorTest, SmallAreasAreASingleRoom) {
    EXPECT_EQ(Drawn(MazeGenerator::Run({4, 4}, {.wallDistance = {5, 5}})), "....\n....\n....\n....\n");
}

TEST_F(MazeGeneratorTest, ImpossibleMazesAreRefused) {
    // A refusal shows as a maze of size 0. The three sets have no distance between walls, an
    // absurdly large upper bound, and no chance for any kind of wall piece.
    const Params none{.wallDistance = {0, 0}}, endless{.wallDistance = {1, 1e30f}},
        noWalls{.closedChance = 0, .removedChance = 0, .doorChance = 0};
    for (const Params& params : {none, endless, noWalls})
        EXPECT_EQ(MazeGenerator::Run({8, 8}, params).Size(), glm::ivec2(0));
    // This would be 2^40 cells, more than a 32-bit int can count.
    EXPECT_EQ(MazeGenerator::Run({1 << 20, 1 << 20}, {}).Size(), glm::ivec2(0));
    EXPECT_NE(TakeErrors(), "");
}

TEST_F(MazeGeneratorTest, BuildsAMazeOfElements) {
    auto& plank = Template<CellElement>("plank");
    auto& post = Template<CellElement>("post");
    const Elements elements{{&plank.Owner()}, {&plank.Owner()}, {&post.Owner()}};
    Maze maze({3, 3});
    // The two walls form a cross of five cells. The middle one gets both kinds and so becomes a
    // post. Shifted by {6, 0}, the cross loses {8, 1} to the edge and {6, 1} to the callback,
    // which leaves the three cells of column 7.
    for (int i = 0; i < 3; ++i) {
        maze.Add({i, 1}, MazeCell::WallHorizontal);
        maze.Add({1, i}, MazeCell::WallVertical);
    }
    auto built = MazeGenerator::Build(*grid, {6, 0}, maze, elements, nullptr, [](Cell& cell, CellElement&) {
        return cell.coords != glm::ivec2(6, 1);
    });
    EXPECT_EQ(built.size(), 3u) << "the right column lies beyond the edge, and one cell is refused";
    EXPECT_EQ(At({7, 1}).Elements().front()->Owner().Name(), "post");
    EXPECT_EQ(At({6, 1}).ElementCount(), 0);
    EXPECT_TRUE(MazeGenerator::Build(*grid, {0, 0}, maze, {}).empty());
    EXPECT_EQ(TakeErrors(), "a maze has nothing to make its walls of\n");
}

}  // namespace
}  // namespace quib
