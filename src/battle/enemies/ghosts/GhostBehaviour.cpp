/*
 * Plans a ghost's turn. A revealed ghost first looks for a free dark cell within its steps; if
 * there is none, or if it is hidden, it heads for a free cell beside the closest hero. Both
 * searches are steered by the two Reach conditions, which return CannotReach for cells where the
 * ghost can't end its walk.
 */
#include "battle/enemies/ghosts/GhostBehaviour.h"

#include <algorithm>

#include "battle/enemies/elements/EnemyProfile.h"
#include "battle/enemies/ghosts/GhostElement.h"
#include "battle/grid/field/Grid.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(GhostBehaviour)

using GridTraversal::CannotReach;

/// Never true for the ghost's own cell, so it always moves.
static bool IsCellFree(CellElement& element, const Cell* cell) {
    // A null cell, such as one beyond the edge of the grid, counts as not free.
    return cell && std::ranges::none_of(cell->Elements(), [&](const Ref<CellElement>& other) {
               return other->GetCostForTraversingElement(element, true).IsImpassable();
           });
}

float GhostBehaviour::ReachCellFreeNeighbor(CellElement& element, const GridTraversal::Node& node,
                                            glm::ivec2 target) {
    if (GridTraversal::ReachCellOverlapNeighbor(element, node, target) == CannotReach ||
        !IsCellFree(element, &node.cell))
        return CannotReach;
    // A body of several cells needs room for all its parts, not just for the main one.
    const bool isRestFree = std::ranges::all_of(element.multiCell, [&](glm::ivec2 offset) {
        return IsCellFree(element, node.cell.HomeGrid().TryCellAt(node.cell.coords + offset));
    });
    return isRestFree ? 0 : CannotReach;
}

float GhostBehaviour::ReachCellWithoutLight(CellElement& element, const GridTraversal::Node& node,
                                            glm::ivec2) {
    const auto* ghost = dynamic_cast<GhostElement*>(&element);
    if (!ghost || GhostElement::IsLit(node.cell) || !IsCellFree(element, &node.cell)) return CannotReach;
    // With stepsPerTurn 4, a dark cell 3 steps away yields 1000 and one 4 steps away 0, which
    // favours the farther one; at 5 steps it is out of reach for this turn.
    const int left = ghost->stepsPerTurn - node.steps;
    return left < 0 ? CannotReach : float(left) * 1000;
}

bool GhostBehaviour::Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) {
    const auto* ghost = dynamic_cast<GhostElement*>(&element);
    if (!ghost) return false;
    if (ghost->IsRevealed()) {
        const auto path =
            GridTraversal::FindPath(element, *element.MainCell(), nullptr, ReachCellWithoutLight);
        SetPath(context, path);
        // A flight carries no attack. An empty path falls through to the hunt below.
        if (!path.empty()) return true;
    }
    if (!ClosestPlayerWithCondition(element, ReachCellFreeNeighbor, context)) return false;
    // With stepsPerTurn 3 and a path that costs 5, the ghost only walks this turn and gets no
    // attack.
    if (context.pathSteps > element.stepsPerTurn) return true;
    context.SetAttack(profile.PatternForType(ActionPatternType::Solo));
    context.rotateToTarget = true;
    return true;
}

}  // namespace quib
