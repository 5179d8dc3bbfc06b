// How a hero chooses his attack and shows it.

#include "battle/flow/heroes/ComboMarks.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/field/GridMark.h"
#include "battle/grid/field/Holds.h"
#include "battle/grid/modules/AnimationModule.h"

namespace quib {

// The mask is rebuilt from scratch on each call, so a restriction that no longer holds simply
// isn't added again. Having no cell, a path that ends where he can't stop, or a Destination cell
// rules out everything, and the finer rules below are skipped.
void PlayerElement::UpdateAttacksDisabled() {
    Cell* cell = GhostOrOwnCell();
    if (!cell || plan.EndsWhereHeCannotStop() || Holds(*cell, ElementKind::Destination)) {
        disabledAttacks = ActionPatternMask::All;
        return;
    }
    disabledAttacks = cell->HomeGrid().blueprint->disabledCombos | ActionPatternMask::ComboDefense;
    if (!SpecialAttackBuff::IsProvisionalFullCharge())
        disabledAttacks = disabledAttacks | ActionPatternMask::ComboAttack;
    // An entry only counts while the object that caused it still exists. Entries whose cause is
    // gone are passed over here, not erased.
    for (const AttackLock& attackLock : attackLocks)
        if (attackLock.because) disabledAttacks = disabledAttacks | attackLock.patterns;
}

// Without a main cell no pattern is asked for, which also protects the use of CurrentGrid()
// further down: that line is only reached by a hero who stands on a grid.
void PlayerElement::ChooseAttack() {
    DropAttack();
    ActionPattern* pattern = MainCell() ? HeroBattle::Current().heroes.ChoosePattern(*this) : nullptr;
    if (!pattern) return;
    attack = std::make_shared<ActionPattern::Context>(*this, *pattern);
    attack->markInDisabledCells =
        HasAny(CurrentGrid()->blueprint->markInDisabledCells, ToPatternMask(pattern->patternType));
}

// The order matters: old marks go first, and the alpha can only be set once Mark() has made the
// new ones. The idle animation and combo positions are refreshed even without an attack, so that
// he leaves his attack pose when he loses it.
void PlayerElement::MarkAttack() {
    marks.ClearMarks(MarkTag::Attack);
    if (attack) {
        attack->Mark();
        UpdateAttackMarkAlpha();
    }
    UpdateIdleAnimations();
    MarkComboPositions(*this);
}

std::set<const CellElement*> PlayerElement::FindStruck() const {
    std::set<const CellElement*> struck;
    if (attack) struck = attack->FindStruck();
    std::erase_if(struck, [](const CellElement* element) {
        return element->Is(ElementKind::Player | ElementKind::PlayerGhost);
    });
    return struck;
}

/// What counts as a target can depend on the hero's current attack, so this replaces it for a moment.
std::set<const CellElement*> PlayerElement::FindStruckWith(std::shared_ptr<ActionPattern::Context> other) {
    // While FindStruck runs, the parameter holds his real attack, and the second swap puts it
    // back. A null context is fine and yields an empty set.
    attack.swap(other);
    std::set<const CellElement*> struck = FindStruck();
    attack.swap(other);
    return struck;
}

void PlayerElement::UpdateIdleAnimations() {
    // A joint attack makes both heroes look ready, even one who has nothing planned himself.
    const bool isReady =
        IsReadyToAttack() || HeroBattle::Current().heroes.PlayerCombination() != ActionPatternType::Solo;
    const AnimationType idle = isReady ? AnimationType::AttackIdle : AnimationType::Idle;
    const bool hasGhost = Ghost() && Ghost()->MainCell();
    if (hasGhost) Ghost()->ChangeIdle(idle);
    if (Animation()) Animation()->ChangeIdle(hasGhost ? AnimationType::MoveIdle : idle);
}

/// Attack marks are bright for what will happen and pale for what might happen. They are invisible for a hero
/// who has nobody to hit while the player isn't busy with him.
void PlayerElement::UpdateAttackMarkAlpha() {
    // Needs an attack, since it is dereferenced without a check; MarkAttack only calls it inside
    // its own.
    const HeroBattle& battle = HeroBattle::Current();
    const HeroPair& heroes = battle.heroes;
    const HeroSelection* selection = battle.Selection();
    float alpha = 0;
    if (attack->HasAttackPlanned()) {
        alpha = plan.IsPlanning() ? 0.7f : 1;
    } else if (selection && selection->Selected() == this) {
        alpha = plan.IsPlanning() ? 0.4f : 0.2f;
    } else if (heroes.PlayerCombination() != ActionPatternType::Solo) {
        const PlayerElement* leader = heroes.Leader();
        alpha = leader && leader->plan.IsPlanning() ? 0.4f : 0.2f;
    }
    // The alpha is always taken from the mark's own colour, not from what is shown now, so
    // repeated calls don't fade it further. A mark with alpha 0.5 gets 0.5 * 0.7 = 0.35 for a
    // planned attack during planning. Certain marks keep their look.
    for (const Ref<CellMark>& mark : marks.EnumerateMarks(MarkTag::Attack))
        if (auto* look = mark->root->Get<GridMark>(); look && !mark->isCertain)
            look->SetColor(mark->color.WithA(mark->color.a * alpha));
}

void PlayerElement::ForgetCombination() {
    // He isn't turned back here: with the remembered direction cleared, a later
    // UndoDirectionFromCombo does nothing.
    soloDirection = {0, 0};
    HeroBattle::Current().heroes.ForgetCombination();
}

void PlayerElement::LookTo(glm::ivec2 direction) {
    if (plan.HasStartedPlanning())
        plan.SetDirection(direction);
    else
        SetDirection(direction);
    if (Ghost()) Ghost()->UpdateGhost();
}

void PlayerElement::SetDirectionFromCombo(glm::ivec2 comboDirection) {
    // SoloDirection returns a direction that is already remembered, so a second joint turn doesn't
    // overwrite the first. If he looks to (1, 0) and is turned to (0, 1), then to (0, -1), he
    // still remembers (1, 0). It has to be read before LookTo changes where he looks.
    soloDirection = SoloDirection();
    LookTo(comboDirection);
}

/// The directions may be from when he still had a plan.
void PlayerElement::SetDirections(const HeroDirections& directions) {
    // If the plan is gone, its direction becomes his own: with own (1, 0) and planned (0, 1) he
    // now faces (0, 1), and the plan's direction is reset to (0, 0).
    const bool isDropped = !plan.HasStartedPlanning() && directions.planned != glm::ivec2(0);
    SetDirection(isDropped ? directions.planned : directions.own);
    plan.SetDirection(isDropped ? glm::ivec2(0) : directions.planned);
    soloDirection = directions.solo;
    if (Ghost()) Ghost()->UpdateGhost();
}

void PlayerElement::UndoDirectionFromCombo() {
    if (soloDirection != glm::ivec2(0)) LookTo(std::exchange(soloDirection, {0, 0}));
}

}  // namespace quib
