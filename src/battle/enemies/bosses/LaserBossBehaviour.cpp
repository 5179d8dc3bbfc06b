/*
 * Picks the columns of lane attacks, aimed at a hero or drawn from those of a range that aren't
 * taken yet, and collects the cells those lanes cover.
 */
#include "battle/enemies/bosses/LaserBossBehaviour.h"

#include <algorithm>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "core/random/Picks.h"

namespace quib {

std::vector<Cell*> LaserBossBehaviour::IterateLanes(const Grid& grid, glm::ivec2 start,
                                                    int maxDistance) const {
    std::vector<Cell*> cells;
    // Each lane runs towards lower y and ends early at the first coordinate without a cell;
    // disabled cells don't stop it.
    for (int x = start.x; x < start.x + attackWidth; ++x)
        for (int y = start.y - 1; Cell* cell = grid.TryCellAt({x, y}); --y) {
            cells.push_back(cell);
            if (start.y - y > maxDistance) break;
        }
    return cells;
}

std::optional<int> LaserBossBehaviour::GetXOffsetForPlayer(const MovingElement* hero) const {
    if (!hero || !hero->MainCell()) return {};
    // The offset is never above 0, so the lanes cover the hero: with an `attackWidth` of 3 and him
    // in column 5, they start at 3, 4 or 5.
    return hero->MainCell()->coords.x + World::Current().random.Range(1 - attackWidth, 1);
}

/// All columns the range can yield, each as often as its random picks would.
static std::vector<int> ColumnsOf(const Range& range) {
    // Steps split the range, with both ends included: 2 to 6 with 1 step gives 2, 4 and 6.
    std::vector<int> columns;
    if (range.steps < 0)
        for (int x = int(range.min); x <= int(range.max); ++x)
            columns.push_back(x);
    else
        for (int step = 0; step <= range.steps + 1; ++step)
            columns.push_back(int(range.ValueAt(float(step) / float(range.steps + 1))));
    return columns;
}

std::optional<int> LaserBossBehaviour::GetAvailableXOffsetInYAttackRange(const std::vector<int>& attackCoords,
                                                                         const Range& bossXAttackRange) {
    std::vector<int> free = ColumnsOf(bossXAttackRange);
    std::erase_if(free, [&](int x) { return std::ranges::find(attackCoords, x) != attackCoords.end(); });
    return free.empty() ? std::nullopt : std::optional(RandomElement(free));
}

}  // namespace quib
