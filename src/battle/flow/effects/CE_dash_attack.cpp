/*
 * Runs the attacker along a line and damages cell after cell, then puts him into a free one. Aim
 * stores in context.distance the index of the last cell he reaches; Mark, Check and Do all build
 * on it. Check has to turn down a negative distance, since Do and LandingCell take it for granted
 * that the first cell exists. Whatever is awaited in Do can remove the attacker, so it asks after
 * each step whether he is still on the grid.
 */
#include "battle/flow/effects/CE_dash_attack.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "battle/flow/patterns/LineWalk.h"
#include "battle/grid/field/Grid.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(CE_dash_attack)

BlockResult CE_dash_attack::Aim(DashContext& context, int farthest) const {
    // The distance is an index, and the walk takes a number of cells: 3 means the cells 0 to 3,
    // which are 4.
    LineWalk line(context, blockedBy, damageType, farthest + 1);
    // Walking is all that is needed here; the line gathers what it meets by itself.
    while (line.Next()) {
    }
    context.distance = line.Index();
    return line.AllFound();
}

void CE_dash_attack::Mark(DashContext& context) {
    const BlockResult found = Aim(context, context.cell.distance);
    // Reset before the early return, so that nothing is left of an earlier marking.
    context.hadTarget = false;
    if (context.distance < 0) return;
    context.hadTarget = context.CheckTarget(found) == EffectCheckResult::AlwaysExecute;
    for (int i = 0; i <= context.distance; ++i)
        context.AddMark(context.CoordsOnLine(i), damage, damageType);
}

/// The dash can get shorter after it was marked, but not longer.
AbstractCellEffect::EffectCheckResult CE_dash_attack::Check(DashContext& context) {
    // Starts from the distance found before instead of the one set for the cell, which is why it
    // can only shrink.
    const BlockResult found = Aim(context, context.distance);
    if (context.distance < 0) return EffectCheckResult::NeverExecute;
    // Having had a target when marked is enough with executeIfTargetLost, even if CheckTarget
    // would refuse now.
    return executeIfTargetLost && context.hadTarget ? EffectCheckResult::AlwaysExecute
                                                    : context.CheckTarget(found);
}

Routine CE_dash_attack::Do(std::shared_ptr<DashContext> context) {
    if (!context->IsAttackerOnGrid()) co_return;  // another effect of his attack may have killed him
    const Grid& grid = *context->grid;
    auto run = [&](glm::vec3 place) {
        const float way = glm::distance(place, context->element->Owner().transform.LocalPosition());
        // There is nothing to glide if he is already there; the empty routine is for AwaitIfAny.
        return way > 0 ? context->element->GlideTo(place, dashSpeed, way / grid.cellSize) : Routine();
    };
    glm::ivec2 at = context->element->MainCell()->coords;
    for (int i = 0; i <= context->distance; ++i) {
        Cell& cell = grid.CellAt(context->CoordsOnLine(i));
        // Starts with his own cell, so he doesn't run if the line begins there.
        if (std::exchange(at, cell.coords) != cell.coords) {
            const glm::vec3 here = context->element->Owner().transform.LocalPosition();
            // Only half of what lies between him and the cell, so he strikes it before he gets
            // there. From 0, with cells at 1, 2 and 3, he stops at 0.5, 1.25 and 2.125; the run
            // after the loop covers the rest.
            co_await run((here + grid.LocalPointForCell(cell)) * 0.5f);
            if (!context->IsAttackerOnGrid()) co_return;
        }
        cell.Traverse(*context->element);
        if (!context->IsAttackerOnGrid()) co_return;
        co_await AwaitIfAny(context->element->OnTraverseCell(&cell));
        if (!context->IsAttackerOnGrid()) co_return;
        context->ShowOneOf(atkFX, cell.coords);
        // Asked before the damage, which may remove the target and with it the reason for the
        // effect.
        if (HasTarget(context->CheckBlocked(blockedBy, damageType, cell.coords, cell)))
            Dovarozuv::Perform(hitEffect,
                               EffectTarget::From(*context->element, cell.coords, context->direction));
        co_await AwaitIfAny(context->DamageCell(&cell, damage, damageType));
        if (!context->IsAttackerOnGrid()) co_return;
    }
    // Chosen after the strikes, because they may have changed who stands in the cells.
    Cell& end = LandingCell(*context);
    co_await AwaitIfAny(run(grid.LocalPointForCell(end)));  // there may be a wall right ahead
    if (!context->IsAttackerOnGrid()) co_return;
    co_await AwaitIfAny(context->DamageCell(&end, returnCellDamage, returnCellDamageType));
    // Skipped if he ends where he began, as he is in that cell already.
    if (context->IsAttackerOnGrid() && context->element->MainCell() != &end)
        end.AddElement(*context->element);
}

/// The last free cell that he reached, or the first cell if none is free.
Cell& CE_dash_attack::LandingCell(const DashContext& context) const {
    auto isOtherHero = [&](const Ref<CellElement>& element) {
        return element != context.element && element->Is(ElementKind::Player | ElementKind::PlayerGhost);
    };
    int i = context.distance;
    // Goes back from the farthest cell. If another hero stands in cell 3 and he can't enter cell
    // 2, he gets cell 1. Cell 0 is taken without a check.
    for (; i > 0; --i) {
        Cell& cell = *context.CellAt(context.CoordsOnLine(i));
        if (context.element->CanTraverseCell(cell) && std::ranges::none_of(cell.Elements(), isOtherHero))
            break;
    }
    return *context.CellAt(context.CoordsOnLine(i));
}

}  // namespace quib
