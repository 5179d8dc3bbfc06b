#include "app/arena/ArenaMaze.h"

#include <algorithm>

#include "app/arena/ArenaBattle.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/traversal/GridTraversal.h"
#include "engine/data/Describe.h"
#include "engine/frame/Random.h"
#include "engine/frame/World.h"
#include "engine/ui/AuthoredCall.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(ArenaMaze)
REGISTER_CALL(ArenaMaze, Build)

namespace {

/// Whether one can still go from each of its neighbors to the others when there is a wall in this cell.
/// `isOpen(element)` says whether one gets past an element.
template <class IsOpen>
bool StayConnected(const Cell& wall, IsOpen isOpen) {
    auto openNeighborsOf = [&](const Cell& cell) {
        std::vector<const Cell*> neighbors;
        for (glm::ivec2 direction : GridTraversal::CardinalDirections)
            if (const Cell* next = cell.HomeGrid().TryCellAt(cell.coords + direction);
                next && next != &wall && next->enabled && std::ranges::all_of(next->Elements(), isOpen))
                neighbors.push_back(next);
        return neighbors;
    };
    const std::vector<const Cell*> neighbors = openNeighborsOf(wall);
    std::vector<const Cell*> reached(neighbors.begin(), neighbors.begin() + !neighbors.empty());
    auto isReached = [&](const Cell* cell) { return std::ranges::find(reached, cell) != reached.end(); };
    for (size_t i = 0; i < reached.size(); ++i)
        for (const Cell* next : openNeighborsOf(*reached[i]))
            if (!isReached(next)) reached.push_back(next);
    return std::ranges::all_of(neighbors, isReached);
}

bool MayStandIn(const Cell& cell, CellElement& hero) {
    auto isFree = [&](const Ref<CellElement>& element) {
        return element->Is(ElementKind::Player) ||
               !element->GetCostForTraversingElement(hero, true).IsImpassable();
    };
    // Monsters can be beaten, crates pushed and doors opened. But nobody shall have to.
    auto isOpenSomeDay = [&](const Ref<CellElement>& element) {
        return isFree(element) || element->Hitpoints() || element->Is(ElementKind::Door);
    };
    return cell.enabled && cell.ElementCount() == 0 && StayConnected(cell, isFree) &&
           StayConnected(cell, isOpenSomeDay);
}

}  // namespace

void ArenaMaze::Build() {
    for (const Ref<CellElement>& wall : built)
        if (wall) wall->Owner().DestroyNow();
    built.clear();
    MovingElement* hero = ArenaBattle::Current().MainPlayer();
    if (!hero) return;
    Grid& grid = *ArenaBattle::Current().CurrentGrid();
    const Maze maze = MazeGenerator::Run(grid.Size(), params);
    built = MazeGenerator::Build(grid, {0, 0}, maze, walls, nullptr,
                                 [&](Cell& cell, CellElement&) { return MayStandIn(cell, *hero); });
    for (const Ref<CellElement>& wall : built) {
        Object& object = wall->Owner();
        const glm::vec3 place = object.transform.LocalPosition();
        const float seconds = fallSeconds * World::Current().random.Range(0.7f, 1.3f);
        Animate::FromTo(object, seconds, "localPosition", place + glm::vec3(0, fallHeight, 0), place);
    }
    ArenaBattle::Current().PassTurn();
}

}  // namespace quib
