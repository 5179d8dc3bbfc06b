/*
 * Replaces the walls that it built before by those of a newly generated maze over the whole grid.
 * A wall is admitted only to an empty, enabled cell whose open neighbors can still reach each
 * other without it. The new walls then drop from above to their places, and a turn is passed so
 * that the battle can react to them.
 */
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
    const Grid& grid = wall.HomeGrid();
    auto openNeighborsOf = [&](const Cell& cell) {
        std::vector<const Cell*> neighbors;
        for (glm::ivec2 direction : GridTraversal::CardinalDirections)
            if (const Cell* next = grid.TryCellAt(cell.coords + direction);
                next && next != &wall && next->enabled && std::ranges::all_of(next->Elements(), isOpen))
                neighbors.push_back(next);
        return neighbors;
    };
    std::vector<bool> isReached(size_t(grid.Size().x) * grid.Size().y);
    std::vector<const Cell*> reached;
    auto reach = [&](const Cell* cell) {
        // Here auto holds a proxy into the vector of bool, so the assignment below marks the cell;
        // a plain bool would change only a copy. On a 5 by 4 grid, (2, 3) has the index 2 * 4 + 3
        // = 11.
        auto isKnown = isReached[size_t(cell->coords.x) * grid.Size().y + cell->coords.y];
        if (!isKnown) reached.push_back(cell);
        isKnown = true;
    };

    const std::vector<const Cell*> neighbors = openNeighborsOf(wall);
    if (neighbors.empty()) return true;
    reach(neighbors.front());
    // By index, since reach appends to the vector during the loop.
    for (size_t i = 0; i < reached.size(); ++i)
        for (const Cell* next : openNeighborsOf(*reached[i]))
            reach(next);
    // If the first neighbor leads to 12 cells and another is not among them, reaching that one
    // makes 13, and the wall would divide them.
    const size_t count = reached.size();
    for (const Cell* neighbor : neighbors)
        reach(neighbor);
    return reached.size() == count;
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
    // Both are needed: the first test forbids a wall that leaves only a detour through a door, the
    // second one that shuts off a cell with a door or monster in it, which the first does not
    // count as open.
    return cell.enabled && cell.ElementCount() == 0 && StayConnected(cell, isFree) &&
           StayConnected(cell, isOpenSomeDay);
}

}  // namespace

void ArenaMaze::Build() {
    // At once, so that the old walls no longer fill cells that must be empty for new ones.
    for (const Ref<CellElement>& wall : built)
        if (wall) wall->Owner().DestroyNow();
    built.clear();
    MovingElement* hero = ArenaBattle::Current().MainPlayer();
    if (!hero) return;  // nor is there a field
    Grid& grid = *hero->CurrentGrid();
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
