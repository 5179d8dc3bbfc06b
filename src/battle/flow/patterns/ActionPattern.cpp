/*
 * Carries out an attack that consists of one effect per cell. Place finds where the pattern lies,
 * starting from the anchor and moving it if the grid's edge or an obstacle is in the way.
 * MarkCells and DoTurn both use it, so the marks and the attack follow the same rules. DoTurn then
 * asks the effects whether attacking is worthwhile, shows the visuals, lets the effects act at the
 * impact and finally applies the damage they collected.
 */
#include "battle/flow/patterns/ActionPattern.h"

#include "battle/flow/patterns/ActionPatternContext.h"
#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/flow/patterns/CollectedDamage.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/BlockingCache.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/GridLines.h"
#include "core/events/Invoke.h"
#include "core/routines/Waiter.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(ActionPattern)

using EffectCheckResult = AbstractCellEffect::EffectCheckResult;

glm::ivec2 ActionPattern::FindAnchor(const Context& attack) const {
    MovingElement& attacker = *attack.element;
    PooledList<Cell*> candidates;
    MovingElement* partner = Battle().OtherPlayer(&attacker);
    Cell* partnerCell = attack.partnerCell.Get();
    if (!partnerCell && partner) partnerCell = partner->GhostOrOwnCell();
    // Only this kind of combo considers the partner's cell. Otherwise a large attacker offers all
    // its cells, and a small one just its own or its ghost's.
    const bool liesBeforeBoth = patternType == ActionPatternType::ComboAssist && anchorOnLeftPlayer;
    if (!liesBeforeBoth && !attacker.AdditionalCells().empty()) {
        for (const Ref<Cell>& cell : attacker.AllCells())
            candidates.push_back(cell.Get());
    } else {
        candidates.push_back(attacker.GhostOrOwnCell());
        if (liesBeforeBoth && partnerCell) candidates.push_back(partnerCell);
    }
    return GridTraversal::FindAnchorInDirection(candidates, attacker.GhostOrOwnDirection())->coords;
}

// Returns the cell where the pattern originates and the shift for all its cells, or nothing if the
// attack has no room. With a wanted cell of (4, 4) and the last free one at (4, 3), the shift is
// (0, -1), which needs a maxBlockingShift of at least 1.
std::optional<ActionPattern::Placement> ActionPattern::Place(Context& attack) const {
    MovingElement& attacker = *attack.element;
    Cell& own = *attacker.GhostOrOwnCell();
    if (!blockingOrigin) return Placement{&own, {0, 0}};
    const Grid& grid = own.HomeGrid();
    const glm::ivec2 wanted =
        FindAnchor(attack) + attack.anchorOffset +
        GridTraversal::RotateToDirection(blockingOrigin->position, attacker.GhostOrOwnDirection());
    auto isNear = [&](glm::ivec2 coords) {
        return GridTraversal::ManhattanDistance(coords, wanted) <= maxBlockingShift;
    };

    Cell* target = grid.TryCellAt(wanted);
    // Outside the grid, the last valid cell on the way from the attacker takes the place of the
    // wanted one.
    if (!target) {
        glm::ivec2 last;
        GridTraversal::ObliqueRaycast(own.coords, wanted, last,
                                      [&](glm::ivec2 coords) { return grid.ValidateCellCoords(coords); });
        if (!isNear(last)) return {};
        target = &grid.CellAt(last);
    }
    Cell* lastFree = nullptr;
    const BlockResult line =
        attacker.BlockingRaycast(own, *target, blockingOrigin->blockedBy, DamageType::Regular,
                                 CellElement::DisabledCells::BlockNothing, nullptr, &lastFree);
    if (HasAny(line, BlockResult::Blocked)) {
        // The distance is again measured from the wanted cell, so moving back from the edge and
        // from an obstacle together can't exceed maxBlockingShift.
        if (!lastFree || !isNear(lastFree->coords)) return {};
        target = lastFree;
    }
    return Placement{target, target->coords - wanted};
}

void ActionPattern::MarkAttack(Context& attack) {
    MarkCells(attack);
}

void ActionPattern::MarkCells(Context& attack) const {
    if (attack.contexts.empty()) return;
    const auto placement = Place(attack);
    if (!placement) return;
    for (const auto& context : attack.contexts) {
        context->blockingOrigin = placement->origin;
        // Starts from the unshifted coordinates, so marking repeatedly doesn't add up the shifts.
        context->coords = context->unshiftedCoords + placement->shift;
        context->cell.effect->MarkEffect(*context);
    }
}

Routine ActionPattern::DoTurn(std::shared_ptr<Context> attack) {
    const Ref<MovingElement> attacker = attack->element;
    // Has to be asked again after waiting, since the attacker may be gone or off the grid by then.
    auto isThere = [&] { return attacker && attacker->MainCell(); };
    const auto placement = isThere() ? Place(*attack) : std::nullopt;
    if (!placement) co_return;
    const Ref<Grid> grid = attacker->CurrentGrid();  // hosts the routines, and ends them with the level

    const auto collected = collectDamage ? std::make_shared<CollectedDamage>() : nullptr;
    std::vector<std::shared_ptr<AbstractCellEffect::Context>> acting;
    bool hasReason = false;
    for (const auto& context : attack->contexts) {
        context->blockingOrigin = placement->origin;
        context->coords = context->unshiftedCoords + placement->shift;
        // Effects that get null here don't take part in the collected damage.
        context->damageTargets = context->cell.effect->SupportsCollectedDamage() ? collected : nullptr;
        const EffectCheckResult result = context->cell.effect->CheckEffect(*context);
        if (result == EffectCheckResult::NeverExecute) continue;
        // One effect with a reason lets the incidental ones act too. Three incidental cells alone
        // cause no attack, unless one has forceIncidental.
        hasReason |= result == EffectCheckResult::AlwaysExecute || context->forceIncidental;
        acting.push_back(context);
    }
    if (!hasReason) co_return;

    // Listeners can delay the attack with routines of their own, which finish before any visuals
    // begin.
    co_await Waiter::ForAllEnumerator(*grid, InvokeAndCollect(attack->OnExecuteAttack));
    if (!isThere()) co_return;

    const Time& time = World::Current().time;
    const float start = time.Now();
    const EffectTiming timing = ShowEffects(*attacker);
    co_await UntilImpact(timing);
    if (!isThere()) co_return;
    std::vector<Routine> effects;
    // Effects that need no time act during this loop. The routines of the others are only
    // gathered, and start together afterwards.
    for (const auto& context : acting)
        if (Routine effect = context->cell.effect->DoEffect(context)) effects.push_back(std::move(effect));
    if (!effects.empty()) co_await Waiter::ForAllEnumerator(*grid, std::move(effects));
    if (!isThere()) co_return;
    // Comes after all effects have ended, so that their hits are complete.
    if (collected) co_await AwaitIfAny(collected->Apply(attacker, buffs));
    // Time already spent on the effects counts. With a lead of 0.5, an end of 1 and 0.9 seconds
    // gone, 0.6 remain; after 2 seconds there is no wait.
    const float remaining = timing.lead + timing.end - (time.Now() - start);
    if (remaining > 0) co_await Wait::ForSeconds(remaining);
}

EffectTiming ActionPattern::ShowEffects(MovingElement& attacker) {
    MovingElement *quib = Battle().QuibPlayer(), *guest = Battle().ZendriPlayer();
    // The effects for two need both players, so if one is missing the attacker performs ownEffect
    // alone.
    if (patternType == ActionPatternType::Solo || !quib || !guest)
        return Dovarozuv::Perform(ownEffect, EffectComponentOf(attacker));
    const glm::vec3 center =
        (quib->Owner().transform.WorldPosition() + guest->Owner().transform.WorldPosition()) * 0.5f;
    // In a combo ownEffect belongs to the second player, whoever attacks, and centerEffect plays
    // halfway between the two.
    return Dovarozuv::Perform(quibEffect.CreateContext(EffectTarget::From(EffectComponentOf(*quib))),
                              ownEffect.CreateContext(EffectTarget::From(EffectComponentOf(*guest))),
                              centerEffect.CreateContext(EffectTarget::From(*quib, center)));
}

}  // namespace quib
