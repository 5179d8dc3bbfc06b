/*
 * Gives the effects of an attack their view of the grid, their marks and their hits. Lookups go
 * through CellAt, so a place beyond the edge yields a null cell, which the probes report as
 * Blocked and DamageCell leaves alone. Damage takes one of two ways: straight to the elements of a
 * cell, or into a CollectedDamage that strikes later in Apply. Either way the hits share one
 * AttackReactions, whose routine is what the attacker waits for.
 */
#include "battle/flow/attacks/AttackCell.h"

#include <algorithm>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"

namespace quib {

Cell* AttackCell::CellAt(glm::ivec2 place) const {
    return grid ? grid->TryCellAt(place) : nullptr;
}

BlockResult AttackCell::CheckBlocked(Blocking blockedBy, DamageType damageType) const {
    return CheckBlocked(blockedBy, damageType, coords, *origin);
}

// The attacker must be set. The overload without a place also needs the origin, which it
// dereferences.
BlockResult AttackCell::CheckBlocked(Blocking blockedBy, DamageType damageType, glm::ivec2 place,
                                     Cell& from) const {
    Cell* target = CellAt(place);
    return target ? attacker->BlockingRaycast(from, *target, blockedBy, damageType, disabledCells)
                  : BlockResult::Blocked;
}

// With requireTarget and nobody found the outcome is ExecuteIncidentally; without requireTarget
// even an empty cell gives AlwaysExecute. Each call overwrites hasTarget, which
// PlannedAttack::HasTarget reads later.
AttackCell::Outcome AttackCell::CheckTarget(BlockResult found) {
    hasTarget = HasTarget(found);
    return hasTarget || !requireTarget ? Outcome::AlwaysExecute : Outcome::ExecuteIncidentally;
}

Routine AttackCell::DamageCell(Cell* target, int damage, DamageType damageType) const {
    if (!target || !attacker) return {};
    AttackReactions reactions;
    // Goes over a copy, as a hit may change what stands in the cell while the loop runs.
    for (const Ref<CellElement>& element : EnumeratePooledCopy(target->Elements())) {
        if (!element) continue;
        // Collecting strikes nobody yet, so reactions gets nothing here and the waiting is left to
        // Apply.
        if (collected)
            collected->Add(*element, damage, damageType);
        else
            element->ReceiveAttack({.damage = damage,
                                    .damageType = damageType,
                                    .origin = attacker,
                                    .attacker = attacker,
                                    .waitOnCoroutines = &reactions});
    }
    return reactions.AttackerWaitCoroutine();
}

void AttackCell::AddMark(glm::ivec2 place, int damage, DamageType damageType, glm::ivec2 along) const {
    // Damage without a matching template leaves no mark.
    if (const AttackMark* mark = grid->markTemplates.ForDamage(damage, damageType))
        AddMark(place, mark->mark.Get(), mark->color, damageType, along);
}

void AttackCell::AddAssistMark(glm::ivec2 place, DamageType damageType, glm::ivec2 along) const {
    const GridMarks& templates = grid->markTemplates;
    const bool isDirectional = HasAny(damageType, DamageType::Directional);
    AddMark(place, (isDirectional ? templates.assistMarkDirectional : templates.assistMark).Get(),
            templates.assistColor, damageType, along);
}

void AttackCell::AddMark(glm::ivec2 place, const Object* look, const Color& color, DamageType damageType,
                         glm::ivec2 along) const {
    if (!look) return;
    const Marking marking{*look, MarkTag::Attack, color, damageType, along};
    if (disabledCells == CellElement::DisabledCells::Check)
        attacker->marks.MarkCellWithDisabled(place, marking);
    else
        attacker->marks.MarkCell(place, marking);
}

void CollectedDamage::Add(CellElement& element, int damage, DamageType damageType) {
    auto known = std::ranges::find(targets, &element, [](const Target& one) { return one.element.Get(); });
    if (known == targets.end()) {
        // A negative damage counts as 0. Such an entry keeps its place and its type, but Apply
        // skips it unless a later cell raises the damage.
        targets.push_back({&element, std::max(damage, 0), damageType});
        return;
    }
    // A hit of 2 followed by one of 3 on the same element becomes a single hit of 3 with both
    // types.
    known->damage = std::max(known->damage, damage);
    known->damageType = known->damageType | damageType;
}

Routine CollectedDamage::Apply(Ref<MovingElement> attacker) const {
    AttackReactions reactions;
    // Checked just before each hit, because an element can have left the grid since it was added,
    // perhaps through an earlier hit of this loop.
    for (const auto& [element, damage, damageType] : targets)
        if (damage > 0 && element && element->MainCell())
            element->ReceiveAttack({.damage = damage,
                                    .damageType = damageType,
                                    .origin = attacker,
                                    .attacker = attacker,
                                    .waitOnCoroutines = &reactions});
    return reactions.AttackerWaitCoroutine();
}

}  // namespace quib
