#pragma once

#include "battle/flow/patterns/CellEffectContext.h"

namespace quib {

/// Visits the cells of a line that an attack strikes, up to an obstacle. The obstacle's cell is included if
/// there is a target in it:
///
///     for (LineWalk line(*context, blockedBy, damageType); line.Next();)
///         co_await AwaitIfAny(context->DamageCell(line.GridCell(), damage, damageType));
///
/// Each cell is only checked when its turn comes, so elements that have died by then don't block.
class LineWalk {
public:
    LineWalk(const AbstractCellEffect::Context& context, Blocking blockedBy, DamageType damageType)
        : LineWalk(context, blockedBy, damageType, context.cell.distance) {}
    LineWalk(const AbstractCellEffect::Context& context, Blocking blockedBy, DamageType damageType, int cells)
        : context(context), blockedBy(blockedBy), damageType(damageType), cells(cells) {}

    /// False at the end.
    bool Next() {
        if (HasAny(found, BlockResult::Blocked) || index + 1 >= cells) return false;
        Cell* from = index < 0 ? context.blockingOrigin.Get() : context.GridCell();
        found = context.CheckBlocked(blockedBy, damageType, context.CoordsOnLine(index + 1), *from);
        if (IsEffectBlocked(found)) return false;
        all = all | found;
        ++index;
        return true;
    }

    int Index() const { return index; }  // -1 before the first cell
    glm::ivec2 Coords() const { return context.CoordsOnLine(index); }
    Cell* GridCell() const { return context.CellAt(Coords()); }
    BlockResult Found() const { return found; }   // in this cell
    BlockResult AllFound() const { return all; }  // up to here

private:
    const AbstractCellEffect::Context& context;
    Blocking blockedBy;
    DamageType damageType;
    int cells;
    int index = -1;
    BlockResult found = BlockResult::None;
    BlockResult all = BlockResult::None;
};

}  // namespace quib
