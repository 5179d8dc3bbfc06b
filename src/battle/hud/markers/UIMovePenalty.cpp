/*
 * Compares the step cost of the element's cell with the default, once on enabling and again
 * whenever the cell changes, and shows a warning if it is higher.
 */
#include "battle/hud/markers/UIMovePenalty.h"

#include "engine/data/Describe.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(UIMovePenalty)

/// A hero who is moved by a dialogue needs no warning.
static bool IsDialogueInProgress() {
    const MenuManager* menus = MenuManager::Instance();
    return menus && menus->TopMenuId() == MenuId::Dialogue;
}

void UIMovePenalty::OnEnabled() {
    element = Owner().GetInParents<CellElement>();
    if (!element) return SetEnabled(false);
    WhileEnabled(element->OnCellChanged, &UIMovePenalty::CellChanged);
    Update();
}

void UIMovePenalty::Update() {
    Cell* cell = element->MainCell();
    // Leaves the visibility as it was, so a sign already shown stays during a dialogue.
    if (!cell || IsDialogueInProgress()) return;
    SetShouldBeVisible(element->CostForTraversingCell(*cell, true).step > GridTraversal::DefaultCost.step);
}

}  // namespace quib
