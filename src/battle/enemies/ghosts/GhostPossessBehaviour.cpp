/*
 * Has a revealed ghost choose the closest enemy that isn't a minion, and possess it once the two
 * are at most one step apart.
 */
#include "battle/enemies/ghosts/GhostPossessBehaviour.h"

#include "battle/enemies/ghosts/GhostElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(GhostPossessBehaviour)

bool GhostPossessBehaviour::Use(EnemyElement& element, const EnemyProfile&, EnemyPatternContext& context) {
    const auto* ghost = dynamic_cast<GhostElement*>(&element);
    if (!ghost || !ghost->IsRevealed()) return false;
    return ClosestElement(
        element, maxDistance, GridTraversal::ReachCellExactly, context,
        [](CellElement& other) { return other.Is(ElementKind::Enemy) && !other.Is(ElementKind::Minion); });
}

Routine GhostPossessBehaviour::DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) {
    auto* ghost = dynamic_cast<GhostElement*>(element.Get());
    auto* host = dynamic_cast<EnemyElement*>(context.target.Get());
    // The target was chosen earlier, so both must still be on the grid here. At a distance of 2
    // the turn passes without possession.
    if (ghost && host && ghost->MainCell() && host->MainCell() &&
        GridTraversal::ManhattanDistance(*ghost, *host) <= 1)
        ghost->Possess(*host, healthMultiplier);
    return {};
}

}  // namespace quib
