/*
 * Strikes the cells of a line one after another, with an optional pause after each. The preview
 * and the check walk the same kind of line to its end before they pass what was found to
 * CheckTarget.
 */
#include "battle/flow/effects/CE_princess_assist.h"

#include "battle/flow/patterns/LineWalk.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CE_princess_assist)

void CE_princess_assist::MarkEffect(Context& context) {
    LineWalk line(context, blockedBy, damageType);
    while (line.Next())
        context.AddAssistMark(line.Coords(), damageType);
    context.CheckTarget(line.AllFound());
}

AbstractCellEffect::EffectCheckResult CE_princess_assist::CheckEffect(Context& context) {
    LineWalk line(context, blockedBy, damageType);
    while (line.Next()) {
    }
    return context.CheckTarget(line.AllFound());
}

Routine CE_princess_assist::DoEffect(std::shared_ptr<Context> context) {
    // The attacker is checked before each step, since he can vanish during the damage or the
    // pause.
    for (LineWalk line(*context, blockedBy, damageType); context->IsAttackerOnGrid() && line.Next();) {
        context->ShowOneOf(atkFX, context->coords);
        co_await AwaitIfAny(context->DamageCell(line.GridCell(), damage, damageType));
        if (stagger > 0) co_await Wait::ForSeconds(stagger);
    }
}

}  // namespace quib
