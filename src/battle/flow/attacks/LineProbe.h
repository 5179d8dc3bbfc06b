#pragma once

#include "battle/flow/attacks/AttackCell.h"
#include "core/collections/PooledList.h"

namespace quib {

/// An effect that acts along a line remembers how far it reaches.
struct LineCell : AttackCell {
    int distance = -1;  // the last cell of the line, or -1 if there is none
};

/// What stands on a line, cell by cell, up to and including the first one that is blocked. Cell 0 is aimed at
/// from the origin of the attack, the others from cell 0.
inline PooledList<BlockResult> ProbeLine(const AttackCell& cell, Blocking blockedBy, DamageType damageType) {
    PooledList<BlockResult> found;
    for (int i = 0; i < cell.cell.distance; ++i) {
        Cell* from = i == 0 ? cell.origin.Get() : cell.GridCell();
        found.push_back(cell.CheckBlocked(blockedBy, damageType, cell.CoordsOnLine(i), *from));
        if (HasAny(found.back(), BlockResult::Blocked)) break;
    }
    return found;
}

}  // namespace quib
