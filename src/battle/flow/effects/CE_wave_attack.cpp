/*
 * Strikes the cells of a line one after another, like a wave. Aim measures how far it gets and
 * leaves the result in context.distance, which Do then uses as the last index to strike.
 */
#include "battle/flow/effects/CE_wave_attack.h"

#include "battle/flow/patterns/LineProbe.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(CE_wave_attack)

BlockResult CE_wave_attack::Aim(DistanceContext& context) const {
    const auto line = ProbeLine(context, blockedBy, damageType);
    BlockResult all = BlockResult::None;
    for (const BlockResult found : line)
        if (HasTarget(found)) all = all | found;
    const bool isBlocked = !line.empty() && HasAny(line.back(), BlockResult::Blocked);
    // This is an index, not a count: four probed cells give 3, or 2 if the last one is blocked. An
    // empty line gives -1, so the loop in Do doesn't run at all.
    context.distance = int(line.size()) - 1 - isBlocked;
    return all;
}

void CE_wave_attack::MarkCell(const DistanceContext& context, glm::ivec2 place) const {
    context.AddMark(place, damage, damageType, context.direction);
}

Routine CE_wave_attack::Do(std::shared_ptr<DistanceContext> context) {
    // The attacker is checked again for each cell, since he can vanish during the damage or the
    // delay.
    for (int i = 0; i <= context->distance && context->IsAttackerOnGrid(); ++i) {
        const glm::ivec2 place = context->CoordsOnLine(i);
        Dovarozuv::Perform(cellEffect, EffectTarget::From(*context->element, place, context->direction));
        co_await AwaitIfAny(context->DamageCell(context->CellAt(place), damage, damageType));
        if (waveCellDelay > 0) co_await Wait::ForSeconds(waveCellDelay);
    }
}

}  // namespace quib
