/*
 * Rebuilds the marks that show where a partner could join the leading hero. MarkComboPositions
 * clears the old ones and tries the cells behind, before and beside him; MarkCombo checks a cell
 * and dresses its mark, and IsWorthwhile decides whether it is bright or faint. Offsets are
 * relative to the way the hero faces, and his planned cell and direction count. His own cell comes
 * after its neighbours, because it is marked only if one of them was.
 */
#include "battle/flow/heroes/ComboMarks.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridMark.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/field/Holds.h"

namespace quib {
namespace {

/// Whether they would hit somebody together if the other hero stood at `place`. An attack that isn't a blow
/// is worthwhile if this hero has somebody to hit alone.
bool IsWorthwhile(PlayerElement& hero, ActionPatternType type, Cell& place) {
    const HeroPair& heroes = HeroBattle::Current().heroes;
    ActionPattern* pattern = heroes.JointPattern(hero, type);
    if (heroes.PlayerCombination() != ActionPatternType::Solo || !pattern || !pattern->requireTarget)
        return hero.IsReadyToAttack();
    // A trial attack that is only asked whom it would strike, with the partner assumed at `place`.
    const auto attack = std::make_shared<ActionPattern::Context>(hero, *pattern);
    attack->partnerCell = &place;
    const glm::ivec2 ahead = hero.GhostOrOwnDirection();
    // For a hero at (2, 3) who faces (0, 1), the place (2, 4) is ahead, and the anchor moves by
    // (0, 1).
    const bool isAhead = place.coords - hero.GhostOrOwnCell()->coords == ahead;
    if (isAhead && type == ActionPatternType::ComboAttack)
        attack->anchorOffset = ahead;  // the front one strikes
    return !hero.FindStruckWith(attack).empty();
}

/// Returns whether the cell was marked.
bool MarkCombo(PlayerElement& hero, ActionPatternType type, glm::ivec2 offset, const Ref<Object>& mark) {
    if (!mark || HasAny(hero.DisabledAttacks(), ToPatternMask(type))) return false;
    const HeroPair& heroes = HeroBattle::Current().heroes;
    const glm::ivec2 direction = hero.GhostOrOwnDirection();
    const Cell& own = *hero.GhostOrOwnCell();
    // The offset (0, 1) means ahead, whichever way he faces. There may be no cell beyond the edge.
    Cell* cell = own.HomeGrid().TryCellAt(own.coords + GridTraversal::RotateToDirection(offset, direction));
    if (!cell || !hero.CanTraverseCell(*cell)) return false;
    // Once a joint attack is set, just the partner's actual cell keeps its mark, and only for that
    // type. The hero's own cell fails this, too, unless the partner shares it.
    if (heroes.PlayerCombination() != ActionPatternType::Solo &&
        (heroes.PlayerCombination() != type || heroes.Other(hero)->GhostOrOwnCell() != cell))
        return false;
    if (Holds(*cell, ElementKind::Destination)) return false;

    const bool isWorthwhile = IsWorthwhile(hero, type, *cell);
    Object* shown = hero.marks.MarkCell(*cell, {*mark, MarkTag::Combo});
    if (auto* look = shown ? shown->Get<GridMark>() : nullptr) {
        const bool isBeside = type == heroes.TypeBeside();
        // The left mark is turned round: with offset.x = -1, the direction (0, 1) becomes (0, -1).
        look->SetDirection(isBeside ? direction * offset.x : direction);
        look->SetComboActive(true);
        look->SetColor(Color().WithA(isWorthwhile ? 1 : 0.35f));
    }
    if (Object* outline = shown ? shown->Find("Through others") : nullptr)  // not below a hero
        outline->SetActive(isWorthwhile && !Holds(*cell, ElementKind::Player | ElementKind::PlayerGhost));
    return shown;
}

}  // namespace

void MarkComboPositions(PlayerElement& hero) {
    const HeroPair& heroes = HeroBattle::Current().heroes;
    // Comes before the early return, so that old marks also vanish when no new ones are due.
    hero.marks.ClearMarks(MarkTag::Combo);
    // MarkCombo relies on the check for the other hero, whose cell it reads without asking again.
    if (!hero.MainCell() || hero.plan.IsPlanning() || hero.DisabledAttacks() == ActionPatternMask::All ||
        !heroes.Other(hero) || heroes.InitiativePlayer() != &hero)
        return;
    const GridMarks& marks = hero.CurrentGrid()->markTemplates;
    const ActionPatternType inLine = heroes.TypeInLine(), beside = heroes.TypeBeside();
    const bool switches = heroes.SwitchesCombos();
    auto mark = [&](ActionPatternType type, glm::ivec2 offset, const Ref<Object>& usual,
                    const Ref<Object>& switched) {
        return MarkCombo(hero, type, offset, switches ? switched : usual);
    };
    // Both results are stored before they are combined, since `||` between the calls would skip
    // the front cell once the one behind is marked.
    const bool isBehind = mark(inLine, {0, -1}, marks.comboAttackMark, marks.comboSwitchedAssistMark);
    const bool isInFront =
        mark(inLine, {0, 1}, marks.comboFrontAttackMark, marks.comboSwitchedFrontAssistMark);
    if (isBehind || isInFront)
        mark(inLine, {0, 0}, marks.comboAttackCharacterMark, marks.comboSwitchedAssistCharacterMark);
    const bool isRight = mark(beside, {1, 0}, marks.comboAssistMark, marks.comboSwitchedAttackMark);
    const bool isLeft = mark(beside, {-1, 0}, marks.comboAssistMark, marks.comboSwitchedAttackMark);
    if (isRight || isLeft)
        mark(beside, {0, 0}, marks.comboAssistCharacterMark, marks.comboSwitchedAttackCharacterMark);
}

}  // namespace quib
