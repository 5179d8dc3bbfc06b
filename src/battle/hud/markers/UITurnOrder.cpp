/*
 * Compares the plans of the parent hero and the other one each frame, and shows a number if both
 * have put attack marks on the cell of the same enemy in a solo combination. The number comes from
 * the order in which the battle lets them act.
 */
#include "battle/hud/markers/UITurnOrder.h"

#include <algorithm>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UITurnOrder)

void UITurnOrder::OnEnabled() {
    hero = Owner().GetInParents<PlayerElement>();
}

static bool IsStruckBy(const PlayerElement& hero, const CellElement& element) {
    return element.MainCell() && std::ranges::any_of(element.MainCell()->Marks(), [&](const auto& mark) {
               return mark && mark->tag == MarkTag::Attack && mark->element == &hero;
           });
}

void UITurnOrder::OnFrame() {
    const HeroBattle& battle = HeroBattle::Current();
    const PlayerElement* other = hero ? battle.heroes.Other(*hero) : nullptr;
    // The test of other comes first because it also covers a missing hero, and both are
    // dereferenced after it. The search through the elements runs only when all the rest holds.
    const bool isWanted = other && battle.CurrentPhase() == Phase::PlayerPlanification &&
                          battle.heroes.PlayerCombination() == ActionPatternType::Solo &&
                          hero->IsReadyToAttack() && other->IsReadyToAttack() &&
                          std::ranges::any_of(battle.AllElements(), [&](const Ref<CellElement>& element) {
                              return element->Is(ElementKind::Enemy) && IsStruckBy(*hero, *element) &&
                                     IsStruckBy(*other, *element);
                          });
    SetShouldBeVisible(isWanted);
    if (!isWanted) return;
    number->text = battle.ActsBefore(*hero, *other) ? "1" : "2";
    PutAboveGhost(*hero);
}

}  // namespace quib
