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
    const glm::ivec2 size = cell.HomeGrid().Size();
    std::vector<bool> isReached(size_t(size.x) * size.y);
    std::vector<const Cell*> reached;
    auto reach = [&](const Cell* next) {
        if (!next || next == &cell) return;
        auto isKnown = isReached[size_t(next->coords.y) * size.x + next->coords.x];
        if (isKnown) return;
        isKnown = true;
        reached.push_back(next);
    };
    std::vector<const Cell*> neighbors;
    for (glm::ivec2 direction : GridTraversal::CardinalDirections)
        if (const Cell* neighbor = OpenNeighbor(cell, direction)) neighbors.push_back(neighbor);
    if (neighbors.empty()) return false;
    reach(neighbors.front());
    for (size_t i = 0; i < reached.size(); ++i)
        for (glm::ivec2 direction : GridTraversal::CardinalDirections)
            reach(OpenNeighbor(*reached[i], direction));
    return std::ranges::all_of(neighbors, [&](const Cell* neighbor) {
        return isReached[size_t(neighbor->coords.y) * size.x + neighbor->coords.x];
    });
}

void ArenaMaze::Build() {
    if (!ArenaBattle::Current().CurrentGrid()) return;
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
