#pragma once

#include "battle/flow/patterns/CellEffectContext.h"
#include "core/collections/PooledList.h"

namespace quib {

/// What is in each cell of a line, up to and including the first one that is blocked. The aiming line to cell
/// 0 starts at the attack's origin, those to the others at cell 0.
inline PooledList<BlockResult> ProbeLine(const AbstractCellEffect::Context& context, Blocking blockedBy,
                                         DamageType damageType) {
    PooledList<BlockResult> found;
    for (int i = 0; i < context.cell.distance; ++i) {
        Cell* from = i == 0 ? context.blockingOrigin.Get() : context.GridCell();
        found.push_back(context.CheckBlocked(blockedBy, damageType, context.CoordsOnLine(i), *from));
        if (HasAny(found.back(), BlockResult::Blocked)) break;
    }
    return found;
}

}  // namespace quib
