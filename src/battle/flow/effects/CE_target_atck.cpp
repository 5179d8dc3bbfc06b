/*
 * Gathers the targets in an area, then lets the attacker or the guest hero dart from one to the
 * next, strike each and return. Check fills context.targets, and Do depends on that list:
 * ChooseTargets filters and orders it, and Strike deals the damage and splash for one target at a
 * time. Attacker, mover and targets can disappear during a wait, so they are looked at again
 * before the attack goes on.
 */
#include "battle/flow/effects/CE_target_atck.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/random/Picks.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_ASSET(CE_target_atck)

static std::vector<glm::ivec2> AreaOf(const TargetsContext& context) {
    std::vector<glm::ivec2> area{context.coords};
    for (glm::ivec2 offset : context.cell.multiCell)
        area.push_back(context.coords + GridTraversal::RotateToDirection(offset, context.direction));
    return area;
}

void CE_target_atck::Mark(TargetsContext& context) {
    // Without multiCell there is no area, so nothing is marked, and Check refuses to execute.
    if (context.cell.multiCell.empty()) return;
    BlockResult all = BlockResult::None;
    for (glm::ivec2 place : AreaOf(context)) {
        // Each cell is tested by itself from the common origin. A blocked one gets no mark and
        // adds nothing to the result, but the others are still tried.
        const BlockResult found = context.CheckBlocked(blockedBy, damageType, place, *context.blockingOrigin);
        if (IsEffectBlocked(found)) continue;
        context.AddMark(place, 0, damageType);
        all = all | found;
    }
    context.CheckTarget(all);
}

AbstractCellEffect::EffectCheckResult CE_target_atck::Check(TargetsContext& context) {
    if (context.cell.multiCell.empty()) return EffectCheckResult::NeverExecute;
    // Emptied first, so that a repeated check doesn't gather the same targets again.
    context.targets.clear();
    Blocking all = Blocking::None;
    for (glm::ivec2 place : AreaOf(context))
        if (Cell* cell = context.CellAt(place))
            all = all | context.element->BlockingForCell(
                            *cell, damageType, CellElement::DisabledCells::BlockNothing, &context.targets);
    return context.CheckTarget(ToBlockResult(all, blockedBy));
}

std::vector<Ref<CellElement>> CE_target_atck::ChooseTargets(const TargetsContext& context) const {
    std::vector<Ref<CellElement>> targets;
    for (const Ref<CellElement>& one : context.targets) {
        const bool isMeant =
            one &&
            !HasAny(one->BlockingForElement(*context.element, damageType), Blocking::IgnoreInTargetAttack) &&
            !(ignoreCubes && one->Is(ElementKind::SpikeCube));
        // Only the first of equal entries is kept, so an element that was gathered from several
        // cells is struck once.
        if (isMeant && std::ranges::find(targets, one) == targets.end()) targets.push_back(one);
    }
    Shuffle(targets);
    // Has to come after the shuffle and be stable, so that both groups keep their random order.
    // Minion A, hero B, minion C, cube D becomes B, D, A, C, and with maxTargets 2 no minion is
    // struck.
    if (disfavorMinions)
        std::ranges::stable_partition(
            targets, [](const Ref<CellElement>& one) { return !one->Is(ElementKind::Minion); });
    return targets;
}

static Routine DartTo(MovingElement& mover, glm::ivec2 from, glm::ivec2 to, float speed) {
    mover.SetDirection(GridTraversal::DirectionTo(from, to));
    // The distance is a straight line: 3 cells across and 4 up make 5, which at 30 cells per
    // second take a sixth of a second. The speed must be above 0, which the callers check.
    const float seconds = glm::distance(glm::vec2(from), glm::vec2(to)) / speed;
    return Animate::To(mover.Owner(), seconds, "localPosition", mover.CurrentGrid()->LocalPointForCell(to))
        .Ease(Easing::QuadraticInOut)
        .WaitForTweenDuration();
}

Routine CE_target_atck::Do(std::shared_ptr<TargetsContext> context) {
    const auto targets = ChooseTargets(*context);
    if (targets.empty()) co_return;
    const Ref<MovingElement> attacker = context->element;
    const bool isForGuest =
        alwaysUseZendriPlayer && attacker->Is(ElementKind::Player) && Battle().ZendriPlayer();
    const Ref<MovingElement> mover = isForGuest ? Battle().ZendriPlayer() : attacker;
    if (!mover->MainCell()) co_return;
    if (attacker->Animation() && attackIdle.IsSet()) attacker->Animation()->ChangeIdle(attackIdle);

    // Asked after each wait in this method. The attacker is needed for dealing damage, and the
    // mover for going on and for coming back.
    auto areThere = [&] { return context->IsAttackerOnGrid() && mover && mover->MainCell(); };
    const glm::ivec2 start = mover->MainCell()->coords, startDirection = mover->Direction();
    glm::ivec2 place = start;
    int struck = 0;
    for (const Ref<CellElement>& target : targets) {
        // An earlier strike or its splash can have removed this one. Those skipped don't count
        // towards maxTargets.
        if (!target || !target->MainCell()) continue;
        const glm::ivec2 next = target->MainCell()->coords;
        if (moveSpeed > 0 && next != place) {
            // The old place becomes the start of the dart while next is stored as the new one. It
            // is tracked here because the mover's MainCell doesn't change with his darts.
            co_await DartTo(*mover, std::exchange(place, next), next, moveSpeed);
            if (!areThere()) co_return;
            // The target has gone while the mover was on his way. He stays where he is now, and
            // the next dart begins there.
            if (!target || !target->MainCell()) continue;
        }
        co_await Strike(context, mover, target->MainCell()->coords);
        if (!areThere()) co_return;
        // The count is at least 1 when compared, so a maxTargets of 0 never matches and sets no
        // limit. With 5 the loop ends after the fifth strike.
        if (++struck == maxTargets) break;
    }
    if (moveSpeed > 0) {
        if (place != start) co_await DartTo(*mover, place, start, moveSpeed);
        if (!areThere()) co_return;
        // Needed even if he never left his cell, since Strike uses his direction and each dart
        // changes it.
        mover->SetDirection(startDirection);
    }
    if (attacker->Animation()) attacker->Animation()->ResetIdle();
}

Routine CE_target_atck::Strike(std::shared_ptr<TargetsContext> context, Ref<MovingElement> mover,
                               glm::ivec2 place) {
    const EffectTiming timing = Dovarozuv::Perform(
        impactEffect, EffectTarget::From(EffectComponentOf(*mover), place, mover->Direction()));
    // The damage waits for the moment of impact, and the rest of the effect is waited out only
    // after the splash.
    co_await UntilImpact(timing);
    if (!context->IsAttackerOnGrid()) co_return;
    co_await AwaitIfAny(context->DamageCell(context->CellAt(place), damage, damageType));
    // Splash cells are struck one by one, each after the reaction to the one before, and the rest
    // are dropped if the attacker vanishes.
    for (glm::ivec2 offset : splashOffsets) {
        if (!context->IsAttackerOnGrid()) co_return;
        co_await AwaitIfAny(
            context->DamageCell(context->CellAt(place + offset), splashDamage, splashDamageType));
    }
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

}  // namespace quib
