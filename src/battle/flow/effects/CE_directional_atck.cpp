/*
 * Strikes all cells of a line, the last one with its own damage and effect. Aim decides which cell
 * is the last and stores its index in context.distance; MarkCell, Throw and Do take it from there,
 * so that the mark, the missile and the full damage agree on the cell.
 */
#include "battle/flow/effects/CE_directional_atck.h"

#include "battle/flow/patterns/LineProbe.h"
#include "battle/grid/field/Grid.h"
#include "core/routines/Waiter.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(CE_directional_atck)

BlockResult CE_directional_atck::Aim(DistanceContext& context) const {
    const auto line = ProbeLine(context, blockedBy, damageType);
    BlockResult all = BlockResult::None;
    int lastTarget = -1;
    for (int i = 0; i < int(line.size()); ++i) {
        // Cells without a target add nothing to the result, so a mere obstacle isn't reported as
        // something found.
        if (!HasTarget(line[i])) continue;
        all = all | line[i];
        lastTarget = i;
    }
    const bool isBlocked = !line.empty() && HasAny(line.back(), BlockResult::Blocked);
    // The cell that blocks is left out: of 4 cells with the last one blocked, index 2 is the last
    // free one. An empty line gives -1, and then Do strikes nothing.
    const int lastFree = int(line.size()) - 1 - isBlocked;
    // The last target wins even over a free cell behind it. If it blocks the line itself, at index
    // 3 in that example, the distance is 3 and not 2.
    context.distance = stopAtLastTarget && lastTarget >= 0 ? lastTarget : lastFree;
    return all;
}

void CE_directional_atck::MarkCell(const DistanceContext& context, glm::ivec2 place) const {
    const bool isLast = place == context.CoordsOnLine(context.distance);
    context.AddMark(place, isLast ? damage : grazingDamage, damageType, context.direction);
}

Routine CE_directional_atck::Throw(const DistanceContext& context) const {
    Cell* goal = context.CellAt(context.CoordsOnLine(context.distance));
    if (!missile || !goal || !context.IsAttackerOnGrid()) return {};
    // Copies the whole object that the template belongs to, so the copy has a GridDropEffect as
    // well. It starts in the attacker's cell and is sent to the goal.
    Object& thrown = context.grid->InstantiateInCell(missile->Owner(), context.element->MainCell()->coords);
    thrown.Get<GridDropEffect>()->DoEffect(*goal);
    return Waiter::WaitCoroutine(missile->duration);
}

Routine CE_directional_atck::Do(std::shared_ptr<DistanceContext> context) {
    // Nothing is struck before the missile's duration is over. Without a missile Throw returns an
    // empty routine, and the strikes begin at once.
    co_await AwaitIfAny(Throw(*context));
    // The damage is awaited cell by cell and can cost the attacker his place on the grid; then the
    // remaining cells are spared.
    for (int i = 0; i <= context->distance && context->IsAttackerOnGrid(); ++i) {
        const bool isLast = i == context->distance;
        const glm::ivec2 place = context->CoordsOnLine(i);
        Dovarozuv::Perform(isLast ? hitEffect : grazingEffect,
                           EffectTarget::From(*context->element, place, context->direction));
        co_await AwaitIfAny(
            context->DamageCell(context->CellAt(place), isLast ? damage : grazingDamage, damageType));
    }
}

}  // namespace quib
