/*
 * Generates a random maze as plain data and then, in a separate step, sets elements on the grid
 * for its walls. Run() checks the parameters and lets MazeRooms lay out, connect and paint one
 * attempt after another until one is sound. Build() knows nothing of rooms: it goes through the
 * painted cells and picks a template for each wall, so a maze can be examined before anything is
 * created.
 */
#include "battle/grid/mazes/MazeGenerator.h"

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/mazes/MazeRooms.h"
#include "core/random/Picks.h"
#include "engine/log/Log.h"

namespace quib::MazeGenerator {

static bool IsPossible(glm::ivec2 mazeSize, const Params& params) {
    constexpr int longest = 1000;  // anything longer makes no sense, and might overflow or run out of memory
    const Range& distance = params.wallDistance;
    return mazeSize.x > 0 && mazeSize.y > 0 && mazeSize.x <= longest && mazeSize.y <= longest &&
           distance.min > 0 && distance.min <= distance.max && distance.max <= longest &&
           params.doorSize > 0 && params.doorSize <= longest && params.TotalChance() > 0;
}

Maze Run(glm::ivec2 mazeSize, const Params& params, int maxAttempts) {
    if (!Check(IsPossible(mazeSize, params), "there is no maze of {0} x {1} with these parameters",
               mazeSize.x, mazeSize.y))
        return {};
    Maze maze(mazeSize);
    for (int i = 0; i < maxAttempts; ++i) {
        // Each attempt starts with new walls, since the positions drawn may be what kept the last
        // one from being connected.
        MazeRooms rooms(mazeSize, params);
        const bool isSound = rooms.Connect();
        // Painted even if flawed, so that there is something to return after the last attempt.
        maze = rooms.Paint();
        if (isSound) return maze;
    }
    LogError("Generated flawed maze even after {0} attempts.", maxAttempts);
    return maze;
}

std::vector<Ref<CellElement>> Build(Grid& grid, glm::ivec2 mazeCoords, const Maze& maze,
                                    const Elements& elements, CellElement* spawner,
                                    const std::function<bool(Cell&, CellElement&)>& fits) {
    // Indexed by the value of MazeCell, so the order has to match that enum. Open is 0 and has no
    // templates; a crossing is 1 | 2 = 3, the corner.
    const std::vector<Ref<Tracked>>* const choices[] = {nullptr, &elements.wallHorizontal,
                                                        &elements.wallVertical, &elements.wallCorner};
    std::vector<Ref<CellElement>> created;
    for (int x = 0; x < maze.Size().x; ++x) {
        for (int y = 0; y < maze.Size().y; ++y) {
            const auto* walls = choices[int(maze.At({x, y}))];
            Cell* cell = grid.TryCellAt(mazeCoords + glm::ivec2(x, y));
            if (!walls || !cell) continue;
            if (!Check(!walls->empty(), "a maze has nothing to make its walls of")) return created;
            CellElement* original = CellElement::ToCellElement(RandomElement(*walls).Get());
            if (!original || (fits && !fits(*cell, *original))) continue;
            CellElement& wall = grid.InstantiateElement(*original, cell->coords);
            cell->AddElement(wall);
            if (spawner) wall.WasSpawnedBy(*spawner);
            created.push_back(&wall);
        }
    }
    return created;
}

}  // namespace quib::MazeGenerator
