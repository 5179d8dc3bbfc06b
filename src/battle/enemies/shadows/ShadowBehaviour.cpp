/*
 * Plans a shadow's path towards the cell beside its owner, measured from where the owner is
 * heading. Use refuses without an owner on the grid or without a path, so that another behaviour
 * can be chosen.
 */
#include "battle/enemies/shadows/ShadowBehaviour.h"

#include "battle/enemies/shadows/ShadowElement.h"
#include "battle/grid/field/Grid.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_ASSET(ShadowBehaviour)

bool ShadowBehaviour::Use(EnemyElement& element, const EnemyProfile&, EnemyPatternContext& context) {
    const auto* shadow = dynamic_cast<ShadowElement*>(&element);
    const EnemyElement* owner = shadow ? shadow->Target() : nullptr;
    if (!owner || !owner->MainCell()) return false;
    const Grid& grid = *element.CurrentGrid();
    // An owner that isn't going anywhere counts as heading for its own cell.
    Cell& end = grid.CellAt(owner->GetPathTarget().value_or(owner->MainCell()->coords));
    Cell* beside = grid.TryCellAt(end.coords + shadow->TargetOffset());
    auto path = GridTraversal::FindPath(element, *element.MainCell(), beside ? beside : owner->MainCell());
    // If the exact cell can't be reached, a place next to the owner's destination will do.
    if (path.empty())
        path = GridTraversal::FindPath(element, *element.MainCell(), &end,
                                       GridTraversal::ReachCellOverlapNeighbor);
    if (path.empty()) {
        LogWarning("ShadowBehaviour: Could not find path to target offset");
        return false;
    }
    SetPath(context, path);
    return true;
}

}  // namespace quib
