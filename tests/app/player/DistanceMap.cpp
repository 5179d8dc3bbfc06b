/*
 * Fills a table with the cheapest way from every cell to the nearest place, by Dijkstra's
 * algorithm run outwards from the places. The constructor does all the work, so a map describes
 * the field as it was then and has to be built again after changes.
 */
#include "app/player/DistanceMap.h"

#include <algorithm>
#include <queue>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {

// Starts at 1. Things that can be crossed raise this to at least their own cost, while obstacles
// add to it: a shut door alone makes 1 + 12 = 13.
static float StepsThrough(Cell& cell, CellElement& walker, const DistanceMap::Doors& shut) {
    float steps = 1;
    for (const Ref<CellElement>& element : cell.Elements()) {
        const GridTraversal::Cost cost = element->GetCostForTraversingElement(walker, false);
        if (element->Is(ElementKind::Door))
            steps += std::ranges::find(shut, element.Get()) != shut.end() ? DistanceMap::closedDoorCost : 0;
        else if (!cost.IsImpassable())
            steps = std::max(steps, cost.pathfinding);
        else if (!cost.IsClosed())
            steps += 2;  // walking there hurts
        else if (element->Is(ElementKind::Enemy))
            steps += 2;
        else if (element->Hitpoints() || dynamic_cast<MovingElement*>(element.Get()))
            steps += 4;
        else
            return DistanceMap::unreachable;
    }
    return steps;
}

DistanceMap::DistanceMap(CellElement& walker, const std::vector<Place>& places, const Doors& shut)
    : size(walker.CurrentGrid()->Size()) {
    const Grid& grid = *walker.CurrentGrid();
    distances.assign(size_t(size.x) * size.y, unreachable);
    using Found = std::pair<float, size_t>;
    std::priority_queue<Found, std::vector<Found>, std::greater<>> open;
    auto reach = [&](glm::ivec2 coords, float distance) {
        float& known = distances[Index(coords)];
        // Entries start at 1000, so a way through an impassable cell, say 5 + 1000, is never
        // stored.
        if (distance >= known) return;
        known = distance;
        open.push({distance, Index(coords)});
    };
    for (const Place& place : places)
        reach(place.coords, place.distance);
    while (!open.empty()) {
        const auto [distance, index] = open.top();
        open.pop();
        // A cell can be queued several times; entries that a shorter way has overtaken are
        // skipped.
        if (distance > distances[index]) continue;
        // Reverses Index(): with 8 rows, 21 becomes (2, 5), as 2 * 8 + 5 = 21.
        const glm::ivec2 coords(int(index) / size.y, int(index) % size.y);
        // The search runs against the walking direction, so a neighbour pays for entering this
        // cell. At distance 0 that is 1, whatever stands on the goal.
        const float entering = distance == 0 ? 1 : StepsThrough(grid.CellAt(coords), walker, shut);
        for (glm::ivec2 direction : GridTraversal::CardinalDirections)
            if (const Cell* next = grid.TryCellAt(coords + direction); next && next->enabled)
                reach(next->coords, distance + entering);
    }
}

}  // namespace quib
