#include "battle/hud/markers/UIElementTarget.h"

#include <algorithm>

#include "battle/grid/BattleDriver.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

REGISTER_COMPONENT(UIElementTarget)

static void SetColor(const Ref<Object>& object, const Color& color) {
    if (auto* sprite = object ? object->Get<SpriteRenderer>() : nullptr) sprite->color = color;
}

void UIElementTarget::OnEnabled() {
    const UIAboveHead* row = UI();
    element = row ? row->Target() : nullptr;
    if (!element) return;
    WhileEnabled(element->OnCellChanged, &UIElementTarget::CellChanged);
    Attach();
}

void UIElementTarget::OnDisabled() {
    Detach();
    element = nullptr;
}

void UIElementTarget::CellChanged(Cell*, std::span<const Ref<Cell>>, CellElement&) {
    Detach();
    Attach();
}

void UIElementTarget::Attach() {
    for (const Ref<Cell>& cell : element->AllCells()) {
        cells.Add(cell->OnMarked, this, &UIElementTarget::Marked);
        for (const Ref<CellMark>& mark : cell->Marks())
            if (mark && Counts(*mark)) marks.push_back(mark);
    }
    Update();
}

void UIElementTarget::Detach() {
    cells.EndAll();
    marks.clear();
    Update();
}

bool UIElementTarget::Counts(const CellMark& mark) const {
    if (mark.tag != MarkTag::Attack || !element->ShouldShowTargetMark(mark)) return false;
    if (damageType != DamageType::Regular && !HasAny(mark.damageType, damageType)) return false;
    return !HasAny(mark.damageType, excludeDamageType);
}

void UIElementTarget::Marked(CellMark& mark, bool added) {
    if (!added)
        std::erase(marks, Ref(&mark));
    else if (Counts(mark))
        marks.push_back(&mark);
    Update();
}

Color UIElementTarget::ColorOf(const CellMark& mark) const {
    if (!mark.element || !mark.element->Is(ElementKind::Player)) return mark.color;
    return mark.element == Battle().QuibPlayer() ? quibColor : guestColor;
}

void UIElementTarget::Update() {
    SetShouldBeVisible(!marks.empty());
    if (marks.empty()) return;
    const CellMark& last = *marks.back();
    auto other = std::find_if(marks.rbegin(), marks.rend(),
                              [&](const Ref<CellMark>& mark) { return mark->element != last.element; });
    const bool isDouble = other != marks.rend();
    if (singleContainer) singleContainer->SetActive(!isDouble);
    if (doubleContainer) doubleContainer->SetActive(isDouble);
    SetColor(isDouble ? doubleChangeColor1 : singleChangeColor, ColorOf(last));
    if (isDouble) SetColor(doubleChangeColor2, ColorOf(**other));
}

}  // namespace quib
