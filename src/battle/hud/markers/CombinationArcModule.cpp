/*
 * Keeps one copy of the arc template and shows it according to the state of the hero pair. Events
 * lead to CheckArc, which picks the two ends and the type or hides the arc; ShowArc sets line,
 * colours and sign. OnFrame then keeps the ends above the heroes and scales the top. Hiding only
 * deactivates the copy, which is destroyed when the module is disabled.
 */
#include "battle/hud/markers/CombinationArcModule.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/Grid.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

REGISTER_COMPONENT(CombinationArcModule)

void CombinationArcModule::OnModuleEnable() {
    HeroPair& heroes = HeroBattle::Current().heroes;
    WhileEnabled(heroes.OnPossiblePlayerCombinationsChange,
                 &CombinationArcModule::PossibleCombinationsChanged);
    WhileEnabled(heroes.OnAttacksMarked, &CombinationArcModule::CheckArc);
}

void CombinationArcModule::OnModuleDisable() {
    if (instance) instance->Owner().Destroy();
    // Makes the next ShowArc create a new copy instead of using the destroyed one.
    instance = nullptr;
}

void CombinationArcModule::CheckArc() {
    const HeroPair& heroes = HeroBattle::Current().heroes;
    const ActionPatternMask possible = heroes.PossiblePlayerCombinations();
    PlayerElement* start = heroes.InitiativePlayer();
    // Without an initiative player there is no end either, which leads to HideArc below.
    PlayerElement* end = start ? heroes.Other(*start) : nullptr;
    if (end && HasAny(possible, ActionPatternMask::ComboAttack | ActionPatternMask::ComboAssist))
        ShowArc(ToPatternType(possible & ActionPatternMask::AllCombos), *start, *end);
    else
        HideArc();
}

void CombinationArcModule::ShowArc(ActionPatternType type, PlayerElement& start, PlayerElement& end) {
    // Returns without hiding, so an arc that is already up stays as it was.
    if (!arc || !start.GhostOrOwnCell() || !end.GhostOrOwnCell()) return;
    if (!instance)
        instance = start.MainCell()->HomeGrid().InstantiateInCell(arc->Owner(), {0, 0}).Get<ArcLine>();
    instance->Owner().SetActive(true);
    startPlayer = &start;
    endPlayer = &end;
    // Puts the ends in place at once. It must come after the activation, as OnFrame skips an
    // inactive arc, and after both players are set.
    OnFrame();
    const HeroPair& heroes = HeroBattle::Current().heroes;
    const bool isTogether = heroes.PlayerCombination() != ActionPatternType::Solo;
    if (LineRenderer* line = instance->Line()) {
        line->SetEnabled(!isTogether);
        line->colors = type == ActionPatternType::ComboDefense  ? frontGradient
                       : type == ActionPatternType::ComboAssist ? sideGradient
                                                                : backGradient;
    }
    auto* sign = instance->top ? instance->top->Get<SpriteRenderer>() : nullptr;
    if (!sign) return;
    sign->sprite = !isTogether ? apartSign : type == ActionPatternType::ComboAssist ? besideSign : inLineSign;
    // Fades the sign only if the combination is in vain and nobody escapes it; an escape keeps it
    // at full strength.
    sign->color.a = heroes.IsComboInVain() && !heroes.DoesAnyEscapeCombo() ? 0.4f : 1;
}

void CombinationArcModule::HideArc() {
    if (instance) instance->Owner().SetActive(false);
}

void CombinationArcModule::OnFrame() {
    if (!instance || !instance->Owner().IsActive()) return;
    Place(instance->start, startPlayer.Get());
    Place(instance->end, endPlayer.Get());
    // Scales from the template's size, not the copy's own, or the factor would build up frame
    // after frame. A BlinkOpacity of 0.5 gives 1.6 times the size.
    if (instance->top && arc->top)
        instance->top->transform.SetLocalScale(
            arc->top->transform.LocalScale() *
            (HeroBattle::Current().heroes.DoesAnyEscapeCombo() ? 1.2f + 0.8f * BlinkOpacity() : 1));
}

void CombinationArcModule::Place(const Ref<Object>& end, PlayerElement* hero) const {
    // Without a cell, this end of the arc stays where it was last.
    if (!hero || !hero->GhostOrOwnCell()) return;
    const Cell& cell = *hero->GhostOrOwnCell();
    const auto* signs = hero->Owner().GetInChildren<UIAboveHead>();  // they are shown above his ghost
    // The extra offset counts only while signs are visible, so the arc drops back when they go.
    const float offset = combinationArcOffset + (signs && signs->AnyElementsVisible() ? uiExtraOffset : 0);
    end->transform.SetWorldPosition(cell.HomeGrid().WorldPointForCell(cell) + glm::vec3(0, 0, offset));
}

}  // namespace quib
