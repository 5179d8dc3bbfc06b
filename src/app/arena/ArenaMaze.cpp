#include "app/arena/ArenaMaze.h"

#include <algorithm>

#include "app/arena/ArenaBattle.h"
#include "battle/grid/elements/CellElement.h"
#include "battle/grid/traversal/GridTraversal.h"
#include "engine/data/Describe.h"
#include "engine/frame/Random.h"
#include "engine/frame/World.h"
#include "engine/ui/AuthoredCall.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(ArenaMaze)
REGISTER_CALL(ArenaMaze, Build)

/// Walls never go away by themselves, all others may.
static bool IsWall(const Ref<CellElement>& one) {
    const CellElement& element = *one;
    return typeid(element) == typeid(CellElement) && !element.Hitpoints();
}

static Cell* OpenNeighbor(const Cell& cell, glm::ivec2 direction) {
    Cell* neighbor = cell.HomeGrid().TryCellAt(cell.coords + direction);
    const bool isOpen = neighbor && neighbor->enabled && std::ranges::none_of(neighbor->Elements(), IsWall);
    return isOpen ? neighbor : nullptr;
}

/// One can still go from each of its neighbors to the others without it.
bool ArenaMaze::KeepsWaysOpen(const Cell& cell) {
    std::vector<const Cell*> reached, neighbors;
    for (glm::ivec2 direction : GridTraversal::CardinalDirections)
        if (const Cell* neighbor = OpenNeighbor(cell, direction)) neighbors.push_back(neighbor);
    if (neighbors.empty()) return false;
    reached.push_back(neighbors.front());
    for (size_t i = 0; i < reached.size(); ++i)
        for (glm::ivec2 direction : GridTraversal::CardinalDirections)
            if (const Cell* next = OpenNeighbor(*reached[i], direction);
                next && next != &cell && std::ranges::find(reached, next) == reached.end())
                reached.push_back(next);
    return std::ranges::all_of(neighbors, [&](const Cell* neighbor) {
        return std::ranges::find(reached, neighbor) != reached.end();
    });
}

void ArenaMaze::Build() {
    for (const Ref<CellElement>& wall : built)
        if (wall) wall->Owner().DestroyNow();
    Grid& grid = *ArenaBattle::Current().CurrentGrid();
    const Maze maze = MazeGenerator::Run(grid.Size(), params);
    built = MazeGenerator::Build(grid, {0, 0}, maze, walls, nullptr, [](Cell& cell, CellElement&) {
        return cell.enabled && cell.ElementCount() == 0 && KeepsWaysOpen(cell);
    });
    for (const Ref<CellElement>& wall : built) {
        Object& object = wall->Owner();
        const glm::vec3 place = object.transform.LocalPosition();
        const float seconds = fallSeconds * World::Current().random.Range(0.7f, 1.3f);
        Animate::FromTo(object, seconds, "localPosition", place + glm::vec3(0, fallHeight, 0), place);
    }
    ArenaBattle::Current().PassTurn();
}

}  // namespace quib
