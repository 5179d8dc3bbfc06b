/*
 * Works out every frame whether the element will be hit, and by whom. It collects the attack marks
 * on the cells where the element is going to stand, keeps at most two attackers, and checks them
 * against the foreseen outcome. The result sets the sign's visibility, its containers, its
 * pictures and its colours. The row above the head must be found first, since without a target
 * nothing is computed.
 */
#include "battle/hud/markers/UIElementTarget.h"

#include <algorithm>

#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

REGISTER_COMPONENT(UIElementTarget)

static void SetColor(const Ref<Object>& object, const Color& color) {
    if (auto* sprite = object ? object->Get<SpriteRenderer>() : nullptr) sprite->color = color;
}

static void SetPicture(const Ref<Object>& object, const Ref<Sprite>& picture) {
    if (auto* sprite = object ? object->Get<SpriteRenderer>() : nullptr) sprite->sprite = picture;
}

void UIElementTarget::OnEnabled() {
    const UIAboveHead* row = UI();
    element = row ? row->Target() : nullptr;
}

void UIElementTarget::OnFrame() {
    if (!element) return;
    auto* moving = dynamic_cast<MovingElement*>(element.Get());
    const CellElement& standing = moving ? moving->GhostOrSelf() : *element;
    const ElementOutcome* outcome = Foresight::Of(*element);
    const bool mayLeap = outcome && element->Is(ElementKind::Player) && element->MainCell();
    // A hero's foreseen place replaces the cells he or his ghost stands on. If there is no cell at
    // that place, end is null and the standing cells are searched after all.
    const Ref<Cell> end = mayLeap ? element->CurrentGrid()->TryCellAt(outcome->place) : nullptr;
    const CellMark *last = nullptr, *other = nullptr;  // by another attacker
    bool isLastInVain = false;
    for (const Ref<Cell>& cell : end ? std::span(&end, 1) : standing.AllCells())
        for (const Ref<CellMark>& mark : cell->Marks()) {
            if (!mark || !Counts(*mark)) continue;
            // Only a player's mark can be in vain; one without an attacker counts as harmful.
            const bool isInVain =
                mark->element && mark->element->Is(ElementKind::Player) && IsIneffective(*element, *mark);
            if (last && isInVain && !isLastInVain) continue;  // only the other blow hurts
            // The first mark that hurts throws out those in vain. If A's blow is in vain and B's
            // hurts, last is B and other is null, so the sign has one colour.
            if (last && !isInVain && isLastInVain) last = other = nullptr;
            isLastInVain = isInVain;
            // Two marks of the same attacker don't make a pair. For marks by A, B and A, last ends
            // as A and other as B.
            if (last && last->element != mark->element) other = last;
            last = mark.Get();
        }
    // Harm without any counted mark, which only the foreseen outcome tells of.
    const bool isHurtUnmarked =
        !last && outcome && outcome->isStruck && outcome->lost > 0 && MayBeHurtUnmarked();
    // A mark isn't enough if the outcome says that the blow won't reach the element. Without an
    // outcome the mark decides alone.
    SetShouldBeVisible(isHurtUnmarked || (last && (!outcome || outcome->isStruck)));
    if (last || isHurtUnmarked) ShowColors(last, other);
    if (moving && element->Is(ElementKind::Player)) PutAboveGhost(*moving);
}

/// Excludes bosses, who also hurt themselves, and signs for a certain kind of damage.
bool UIElementTarget::MayBeHurtUnmarked() const {
    const GridBattle* battle = GridBattle::Main();
    return battle && battle->CurrentPhase() == Phase::PlayerPlanification &&
           element->Is(ElementKind::Enemy) && !element->Is(ElementKind::Boss) &&
           damageType == DamageType::Regular;
}

// The exclusion comes last, so it also removes marks that match the wanted damage type.
bool UIElementTarget::Counts(const CellMark& mark) const {
    if (mark.tag != MarkTag::Attack || !element->ShouldShowTargetMark(mark)) return false;
    if (damageType != DamageType::Regular && !HasAny(mark.damageType, damageType)) return false;
    return !HasAny(mark.damageType, excludeDamageType);
}

Color UIElementTarget::ColorOf(const CellMark& mark) const {
    if (!mark.element || !mark.element->Is(ElementKind::Player)) return dangerColor;
    const GridBattle* battle = GridBattle::Main();  // the battle may be gone before its interface
    return battle && mark.element == battle->QuibPlayer() ? quibColor : guestColor;
}

// Needs an enemy who loses nothing but ends on another cell, say (3, 2) instead of (2, 2).
bool UIElementTarget::IsOnlyPushed() const {
    const ElementOutcome* outcome = element->Is(ElementKind::Enemy) ? Foresight::Of(*element) : nullptr;
    return outcome && outcome->lost == 0 && outcome->place != element->MainCell()->coords;
}

bool UIElementTarget::IsBeaten() const {
    const ElementOutcome* outcome = element->Is(ElementKind::Enemy) ? Foresight::Of(*element) : nullptr;
    HitpointsModule* life = element->Hitpoints();
    // What is absorbed doesn't count: losing 5 with 2 absorbed beats an enemy with 3 hitpoints
    // left, but not one with 4. The test for lost > 0 keeps an unharmed enemy from counting as
    // beaten.
    return outcome && life && outcome->lost > 0 && outcome->lost - outcome->absorbed >= life->Hitpoints();
}

void UIElementTarget::ChoosePictures() {
    const GridBattle* battle = GridBattle::Main();  // may already be gone
    if (!battle || battle->CurrentPhase() != Phase::PlayerPlanification) return;
    const auto& pictures = IsBeaten() ? beatenPictures : hitPictures;
    const Ref<Object>* const parts[] = {&singleChangeColor, &doubleChangeColor1, &doubleChangeColor2};
    // A list with fewer than three pictures leaves the remaining parts as they are, and surplus
    // pictures are ignored.
    for (size_t i = 0; i < std::min(pictures.size(), std::size(parts)); ++i)
        SetPicture(*parts[i], pictures[i]);
}

// Last is null for harm without a mark, and the sign then takes the guest colour. Other is only
// set together with last.
void UIElementTarget::ShowColors(const CellMark* last, const CellMark* other) {
    // Without a push container a pushed element keeps the ordinary sign, as otherwise nothing
    // would be shown.
    const bool isPushed = pushContainer && IsOnlyPushed();
    if (pushContainer) pushContainer->SetActive(isPushed);
    if (singleContainer) singleContainer->SetActive(!other && !isPushed);
    if (doubleContainer) doubleContainer->SetActive(other && !isPushed);
    ChoosePictures();
    SetColor(other ? doubleChangeColor1 : singleChangeColor, last ? ColorOf(*last) : guestColor);
    if (other) SetColor(doubleChangeColor2, ColorOf(*other));
}

}  // namespace quib
