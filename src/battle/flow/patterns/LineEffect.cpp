/*
 * Marking and checking both aim afresh, so the stored distance fits the current grid before either
 * uses it.
 */
#include "battle/flow/patterns/LineEffect.h"

namespace quib {

void LineEffect::Mark(DistanceContext& context) {
    const BlockResult found = Aim(context);
    // At -1 there is nothing to mark; a distance of 2 marks cells 0, 1 and 2.
    if (context.distance < 0) return;
    context.CheckTarget(found);
    for (int i = 0; i <= context.distance; ++i)
        MarkCell(context, context.CoordsOnLine(i));
}

AbstractCellEffect::EffectCheckResult LineEffect::Check(DistanceContext& context) {
    const BlockResult found = Aim(context);
    return context.distance < 0 ? EffectCheckResult::NeverExecute : context.CheckTarget(found);
}

}  // namespace quib
