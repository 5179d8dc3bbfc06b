/*
 * Gives the effect of one cell its view of the grid and its means to act. The checks cast an
 * aiming line or look at a single cell, and turn the result into a reason to attack or not. Hits
 * pass through Strike, which either deals them at once or hands them to the attack's shared damage
 * collection. Marks pass through the last AddMark overload, which shows them or, while the struck
 * elements are being gathered, only notes who stands there.
 */
#include "battle/flow/patterns/CellEffectContext.h"

#include "battle/flow/patterns/CollectedDamage.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/random/Picks.h"
#include "presentation/effects/VisualRandom.h"

namespace quib {

// An element without an animation module serves as the component itself.
Component& EffectComponentOf(MovingElement& element) {
    return element.Animation() ? static_cast<Component&>(*element.Animation()) : element;
}

Cell* AbstractCellEffect::Context::CellAt(glm::ivec2 place) const {
    return grid ? grid->TryCellAt(place) : nullptr;
}

BlockResult AbstractCellEffect::Context::CheckBlocked(Blocking blockedBy, DamageType damageType) const {
    return CheckBlocked(blockedBy, damageType, coords, *blockingOrigin);
}

// A place without a cell, or a missing grid, counts as blocked, so callers may pass coordinates
// beyond the edge.
BlockResult AbstractCellEffect::Context::CheckBlocked(Blocking blockedBy, DamageType damageType,
                                                      glm::ivec2 place, Cell& from) const {
    Cell* target = CellAt(place);
    return target ? element->BlockingRaycast(from, *target, blockedBy, damageType, Disabled())
                  : BlockResult::Blocked;
}

// Without a target, a pattern that requires one gets ExecuteIncidentally: the cell gives no reason
// of its own to attack. If the pattern requires none, the answer is AlwaysExecute even for an
// empty cell, but hasTarget still stays false.
AbstractCellEffect::EffectCheckResult AbstractCellEffect::Context::CheckTarget(BlockResult found) {
    hasTarget = HasTarget(found);
    return hasTarget || !pattern->requireTarget ? EffectCheckResult::AlwaysExecute
                                                : EffectCheckResult::ExecuteIncidentally;
}

// If this cell lies outside the grid, the check goes on with Blocked instead of a lookup, so
// hasTarget is still updated.
AbstractCellEffect::EffectCheckResult AbstractCellEffect::Context::CheckTarget(Blocking blockedBy,
                                                                               DamageType damageType) {
    Cell* own = GridCell();
    return own ? CheckTarget(blockedBy, damageType, *own) : CheckTarget(BlockResult::Blocked);
}

AbstractCellEffect::EffectCheckResult AbstractCellEffect::Context::CheckTarget(Blocking blockedBy,
                                                                               DamageType damageType,
                                                                               Cell& target) {
    return CheckTarget(ToBlockResult(element->BlockingForCell(target, damageType, Disabled()), blockedBy));
}

// A collected hit leaves `reactions` untouched, because nobody is hurt yet. The buffs are not
// stored with it either; they are passed in when the collected damage is applied.
void AbstractCellEffect::Context::Strike(CellElement& target, int damage, DamageType damageType,
                                         AttackReactions& reactions) const {
    if (damageTargets)
        damageTargets->Add(target, damage, damageType);
    else
        target.ReceiveAttack({.damage = damage,
                              .damageType = damageType,
                              .origin = element,
                              .attacker = element,
                              .buffs = &pattern->buffs,
                              .waitOnCoroutines = &reactions});
}

Routine AbstractCellEffect::Context::DamageCell(Cell* target, int damage, DamageType damageType) const {
    if (!target) return {};
    AttackReactions reactions;
    // Works on a copy of the cell's elements, as a hit can change who is in the cell. Both
    // references are tested before each hit, since an earlier one may have removed the next target
    // or the attacker.
    for (const Ref<CellElement>& struck : EnumeratePooledCopy(target->Elements()))
        if (struck && element) Strike(*struck, damage, damageType, reactions);
    return reactions.AttackerWaitCoroutine();
}

Routine AbstractCellEffect::Context::DamageTarget(CellElement& target, int damage,
                                                  DamageType damageType) const {
    // Once the attacker is gone, the target takes no hit and there is nothing to wait for.
    if (!element) return {};
    AttackReactions reactions;
    Strike(target, damage, damageType, reactions);
    return reactions.AttackerWaitCoroutine();
}

void AbstractCellEffect::Context::ShowOneOf(const std::vector<Ref<Object>>& templates,
                                            glm::ivec2 place) const {
    if (templates.empty() || !CellAt(place)) return;
    // The chosen entry may itself be null; then nothing appears this time.
    if (const Ref<Object>& shown = RandomElement(templates, VisualRandom::Get()))
        grid->InstantiateInCell(*shown, place);
}

void AbstractCellEffect::Context::AddMark(int damage, DamageType damageType, glm::ivec2 along) const {
    AddMark(coords, damage, damageType, along);
}

void AbstractCellEffect::Context::AddMark(glm::ivec2 place, int damage, DamageType damageType,
                                          glm::ivec2 along) const {
    // A damage of -2 gets no attack tag, so NoteStruck ignores it and a healed element never
    // counts as struck. A damage of 0 still does.
    const MarkTag tag = damage < 0 ? MarkTag::None : MarkTag::Attack;  // healing is no threat
    if (const AttackMark* mark = AttackMarkForDamage(*grid, damage, damageType))
        AddMark(place, {*mark->mark, tag, mark->color, damageType, along});
}

void AbstractCellEffect::Context::AddAssistMark(DamageType damageType, glm::ivec2 along) const {
    AddAssistMark(coords, damageType, along);
}

void AbstractCellEffect::Context::AddAssistMark(glm::ivec2 place, DamageType damageType,
                                                glm::ivec2 along) const {
    const GridMarks& templates = grid->markTemplates;
    const bool isDirectional = HasAny(damageType, DamageType::Directional);
    if (const auto& look = isDirectional ? templates.assistMarkDirectional : templates.assistMark)
        AddMark(place, {*look, MarkTag::Attack, templates.assistColor, damageType, along});
}

// The test for `struck` has to come first: it keeps a dry run from touching the attacker's visible
// marks.
void AbstractCellEffect::Context::AddMark(glm::ivec2 place, const Marking& marking) const {
    if (struck)
        NoteStruck(place, marking);
    else if (markInDisabledCells)
        element->marks.MarkCellWithDisabled(place, marking);
    else
        element->marks.MarkCell(place, marking);
}

// Follows the marks instead of dealing damage. A disabled cell counts only if the attack marks
// those too, and only marks with the attack tag are considered.
void AbstractCellEffect::Context::NoteStruck(glm::ivec2 place, const Marking& marking) const {
    const Ref<Cell> cell = CellAt(place);
    if (!cell || !(cell->enabled || markInDisabledCells) || marking.tag != MarkTag::Attack) return;
    // A local mark, never put on the grid. It exists so that each element can be asked whether it
    // would show itself as a target of it.
    CellMark mark;
    mark.cell = cell;
    mark.element = element;
    mark.tag = marking.tag;
    mark.damageType = marking.damageType;
    for (const Ref<CellElement>& there : cell->Elements()) {
        const Blocking blocks = there->BlockingForElement(*element, marking.damageType);
        const bool isTarget = HasAny(element->IsTarget(*there, blocks), AnyTarget);
        // As this is a set, an element reached through several cells is noted once.
        if (isTarget && there->ShouldShowTargetMark(mark)) struck->insert(there.Get());
    }
}

}  // namespace quib
