/*
 * Turns each arrow from the main cell of the given element towards the cell where its hero will
 * stand, and hides an arrow that has nowhere to point.
 */
#include "battle/hud/markers/HeroArrows.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/Grid.h"

namespace quib {

void PointAtHeroes(const std::vector<Ref<Object>>& arrows, unsigned heroes, const CellElement& from) {
    const HeroBattle& battle = HeroBattle::Current();
    const auto& all = battle.heroes.All();
    for (size_t i = 0; i < arrows.size(); ++i) {
        // Bit i belongs to hero i, so heroes = 2 (binary 10) can show just arrow 1.
        const Cell* cell = i < all.size() && all[i] && (heroes >> i & 1) ? all[i]->GhostOrOwnCell() : nullptr;
        const bool isShown = cell && from.MainCell() && cell != from.MainCell();
        arrows[i]->SetActive(isShown);
        if (!isShown) continue;
        const Grid& grid = *battle.CurrentGrid();
        const glm::vec3 way = grid.LocalPointForCell(*cell) - grid.LocalPointForCell(*from.MainCell());
        // A way of (0, 1) gives 90 degrees, so at angle 0 the arrow's picture has to point along
        // +x.
        arrows[i]->transform.SetLocalAngle(glm::degrees(std::atan2(way.y, way.x)));
    }
}

}  // namespace quib
