#include "app/player/PushPlan.h"

#include <algorithm>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"

namespace quib {

PushPlan::PushPlan(MovingElement& thing, const std::vector<glm::ivec2>& wanted, bool isTarget, int distance)
    : start(thing.MainCell()->coords),
      size(thing.CurrentGrid()->Size()),
      wanted(wanted),
      isTarget(isTarget),
      distance(distance),
      isFree(size_t(size.x) * size.y),
      pushes(isFree.size(), never) {
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y < size.y; ++y) {
            Cell& cell = thing.CurrentGrid()->CellAt({x, y});
            const GridTraversal::Cost cost = thing.CostForTraversingCell(cell, true);
            const bool isHeroes = std::ranges::any_of(cell.Elements(), [](const Ref<CellElement>& element) {
                return element->Is(ElementKind::Player | ElementKind::PlayerGhost);
            });
            isFree[Index({x, y})] =
                cell.enabled && (isHeroes || cell.coords == start || !cost.IsImpassable());
        }
    for (const glm::ivec2 place : wanted)
        pushes[Index(place)] = 0;
    auto isFreeAt = [&](glm::ivec2 at) {
        return at.x >= 0 && at.y >= 0 && at.x < size.x && at.y < size.y && isFree[Index(at)];
    };
    for (bool hasChanged = true; hasChanged;) {  // simple but slow, which is fine for small fields
        hasChanged = false;
        for (int x = 0; x < size.x; ++x)
            for (int y = 0; y < size.y; ++y) {
                const glm::ivec2 from{x, y};
                if (!isFree[Index(from)]) continue;
                for (glm::ivec2 direction : GridTraversal::CardinalDirections) {
                    if (!isFreeAt(from - direction)) continue;
                    const int needed = PushesFrom(Landing(from, direction)) + 1;
                    if (needed >= PushesFrom(from)) continue;
                    pushes[Index(from)] = needed;
                    hasChanged = true;
                }
            }
    }
    if (PushesFrom(start) >= never) return;
    for (glm::ivec2 direction : GridTraversal::CardinalDirections) {
        const int left = PushesFrom(Landing(start, direction));
        if (isFreeAt(start - direction) && left < PushesFrom(start))
            next.push_back({start - direction, direction, left});
    }
}

bool PushPlan::IsWanted(glm::ivec2 coords) const {
    return std::ranges::find(wanted, coords) != wanted.end();
}

glm::ivec2 PushPlan::Landing(glm::ivec2 from, glm::ivec2 direction) const {
    for (int slid = 0; slid < distance; ++slid) {
        const glm::ivec2 ahead = from + direction;
        if (ahead.x < 0 || ahead.y < 0 || ahead.x >= size.x || ahead.y >= size.y) break;
        if (isTarget && IsWanted(ahead)) return ahead;
        if (!isFree[Index(ahead)]) break;
        from = ahead;
    }
    return from;
}

}  // namespace quib
