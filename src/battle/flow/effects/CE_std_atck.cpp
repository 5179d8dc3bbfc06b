/*
 * Hits a single cell, after an optional effect that appears shortly before the blow. MarkEffect
 * and CheckEffect both ask CheckBlocked first and give up on a blocked cell, while DoEffect goes
 * straight to DamageCell.
 */
#include "battle/flow/effects/CE_std_atck.h"

#include "battle/flow/patterns/CellEffectContext.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CE_std_atck)

static constexpr float showBeforeHit = 0.1f;  // seconds

void CE_std_atck::MarkEffect(Context& context) {
    const BlockResult found = context.CheckBlocked(blockedBy, damageType);
    if (IsEffectBlocked(found)) return;
    context.CheckTarget(found);
    if (markAsAssist)
        context.AddAssistMark(damageType);
    else
        context.AddMark(damage, damageType);
}

AbstractCellEffect::EffectCheckResult CE_std_atck::CheckEffect(Context& context) {
    const BlockResult found = context.CheckBlocked(blockedBy, damageType);
    return IsEffectBlocked(found) ? EffectCheckResult::NeverExecute : context.CheckTarget(found);
}

Routine CE_std_atck::DoEffect(std::shared_ptr<Context> context) {
    if (context->GridCell() && !atkFX.empty()) {
        context->ShowOneOf(atkFX, context->coords);
        co_await Wait::ForSeconds(showBeforeHit);
        // The attacker can vanish during the pause. Without templates in atkFX there is no pause,
        // and the hit comes at once.
        if (!context->IsAttackerOnGrid()) co_return;
    }
    co_await AwaitIfAny(context->DamageCell(context->GridCell(), damage, damageType));
}

}  // namespace quib
