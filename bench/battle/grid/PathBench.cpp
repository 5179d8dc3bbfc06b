/*
 * Times the path finder on small walled fields and on winding mazes, next to a plain breadth-first
 * search that serves as its yardstick. The layouts are made as rows of text, in which '#' is a
 * wall and '.' is free, and a Field turns such rows into a live world with a walker at the first
 * cell. Field, start and goal are built before the timed loop, so a round contains nothing but the
 * search. The path benchmark also reports allocations per search and the length of the way.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/traversal/FindPath.h"
#include "engine/basics/Random.h"
#include "engine/frame/World.h"

namespace quib {
namespace {

using namespace GridTraversal;

/// A field with obstacles, and somebody who wants to cross it from corner to corner.
class Field {
public:
    // The order matters: the blueprint refers to the wall object, the grid to the blueprint, and
    // the cells can be asked for once the grid exists. The world is a member, so it is already
    // there when this body creates its first object.
    explicit Field(std::vector<std::string> rows) {
        Object& level = Object::Create("Level");
        Object& wall = Object::Create("wall");
        // The legend points at this object as the pattern for '#'. It is switched off before it
        // gets its CellElement, so the pattern itself is not an active element of the level.
        wall.SetActive(false);
        wall.Add<CellElement>();
        auto& blueprint = level.Add<GridBlueprint>([&](GridBlueprint& blueprint) {
            blueprint.field = std::move(rows);
            blueprint.legend = {{"#", {.elements = {&wall}}}};
        });
        grid = &level.Add<Grid>([&](Grid& grid) { grid.blueprint = &blueprint; });
        walker = &Object::Create("walker").Add<CellElement>();
        start = &grid->CellAt({0, 0});
        // Size counts cells while coordinates start at 0, so a field of 20 by 16 cells ends at
        // {19, 15}.
        end = &grid->CellAt(grid->Size() - 1);
        start->AddElement(*walker);
    }

    Path Find() const { return FindPath(*walker, *start, end); }

    World world;
    Grid* grid;
    CellElement* walker;
    Cell* start;
    Cell* end;
};

// Row 0 gets no walls, which keeps the walker's first cell free. There must be more free cells
// than walls to place, or the loop would not end.
std::vector<std::string> FieldWithWalls(glm::ivec2 size, int walls) {
    Random random;
    std::vector<std::string> rows(size.y, std::string(size.x, '.'));
    for (int i = 0; i < walls;) {
        char& letter = rows[random.Range(1, size.y - 1)][random.Range(0, size.x)];
        // A place that is already a wall does not count, so the field ends up with exactly the
        // number of walls asked for, however often the same cell is drawn.
        if (letter == '.') letter = '#', ++i;
    }
    return rows;
}

/// Walls from edge to edge with doors at alternating ends: nearly every cell has to be visited.
std::vector<std::string> Serpentine(glm::ivec2 size) {
    std::vector<std::string> rows(size.y, std::string(size.x, '.'));
    // With 16 rows the walls are at 2, 6, 10 and 14. Rows 2 and 10 have their door at x = 0, rows
    // 6 and 14 at x = 19. The last row stays free for the goal.
    for (int y = 2; y < size.y - 1; y += 4) {
        rows[y].assign(size.x, '#');
        rows[y][y % 8 == 2 ? 0 : size.x - 1] = '.';
    }
    return rows;
}

/// The baseline for the path finder: only finds the reachable cells, with all costs known.
int CountReachable(const Grid& grid, std::vector<int>& steps, std::vector<glm::ivec2>& queue) {
    // The caller owns both vectors and passes them again each round, so assign can reuse their
    // memory. -1 marks a cell that has not been reached.
    steps.assign(size_t(grid.Size().x) * grid.Size().y, -1);
    queue.assign(1, {0, 0});
    steps[0] = 0;
    for (size_t i = 0; i < queue.size(); ++i) {
        // This has to be a copy: push_back below may move the queue's memory while the neighbours
        // are still being visited.
        const glm::ivec2 from = queue[i];
        for (glm::ivec2 direction : CardinalDirections) {
            const Cell* cell = grid.TryCellAt(from + direction);
            if (!cell || !cell->enabled || cell->ElementCount() > 0) continue;
            // Cells are numbered column by column, x * height + y. The same formula must be used
            // for reading and writing.
            int& known = steps[size_t(cell->coords.x) * grid.Size().y + cell->coords.y];
            if (known >= 0) continue;
            known = steps[size_t(from.x) * grid.Size().y + from.y] + 1;
            queue.push_back(cell->coords);
        }
    }
    return int(queue.size());
}

void BreadthFirst(benchmark::State& state, std::vector<std::string> rows) {
    const Field field(std::move(rows));
    std::vector<int> steps;
    std::vector<glm::ivec2> queue;
    for (auto _ : state)
        benchmark::DoNotOptimize(CountReachable(*field.grid, steps, queue));
}

void FindPathIn(benchmark::State& state, std::vector<std::string> rows) {
    const Field field(std::move(rows));
    // Besides catching a blocked field, this first search keeps one-time allocations out of the
    // count, and a path that isn't empty is what back() needs at the end.
    if (field.Find().empty()) return state.SkipWithError("there is no way");
    const size_t before = Allocations();
    for (auto _ : state)
        benchmark::DoNotOptimize(field.Find().data());
    state.counters["allocations"] =
        benchmark::Counter(double(Allocations() - before), benchmark::Counter::kAvgIterations);
    state.counters["steps"] = field.Find().back().steps;
}

BENCHMARK_CAPTURE(BreadthFirst, Field, FieldWithWalls({20, 16}, 60))->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FindPathIn, Field, FieldWithWalls({20, 16}, 60))->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(BreadthFirst, Maze, Serpentine({20, 16}))->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FindPathIn, Maze, Serpentine({20, 16}))->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FindPathIn, LargeMaze, Serpentine({200, 200}))->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quib
