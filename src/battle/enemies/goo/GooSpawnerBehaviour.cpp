/*
 * Sends a monster to the closest goo spawner that is off, and has it kill itself once it is right
 * beside it.
 */
#include "battle/enemies/goo/GooSpawnerBehaviour.h"

#include <algorithm>

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/goo/GooSpawnerElement.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(GooSpawnerBehaviour)

bool GooSpawnerBehaviour::Use(EnemyElement& element, const EnemyProfile&, EnemyPatternContext& context) {
    const auto dry = GooSpawnerElement::DeactivatedSpawners();
    auto isDry = [&](const CellElement& other) {
        return std::ranges::any_of(dry, [&](const auto& hole) { return hole.Get() == &other; });
    };
    return ClosestElement(element, maxDistance, GridTraversal::ReachCellOverlapNeighbor, context, isDry);
}

Routine GooSpawnerBehaviour::DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) {
    const Cell *own = element->MainCell(), *hole = context.target ? context.target->MainCell() : nullptr;
    // The distance between the main cells must be exactly 1: on the hole itself it is 0,
    // diagonally 2, and neither will do.
    if (!own || !hole || !element->Hitpoints() ||
        GridTraversal::ManhattanDistance(own->coords, hole->coords) != 1)
        return {};
    ElementAttack sacrifice{.damage = 1'000'000, .origin = element, .attacker = element};
    // Goes straight to the hitpoints, not through ReceiveAttack, where an element may ignore an
    // attack.
    element->Hitpoints()->Damage(sacrifice);
    return {};
}

}  // namespace quib
