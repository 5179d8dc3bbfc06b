/*
 * Chooses the target of sideways moves and ignores all others, so it can work beside a loop that
 * handles up and down.
 */
#include "ui/navigation/UINavigationSides.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/Selectable.h"

namespace quib {

REGISTER_COMPONENT(UINavigationSides)

/// The given control if it is usable, or else the nearest on that side.
static Selectable* Beside(Selectable& control, MoveDirection side, const Ref<Selectable>& given) {
    const bool isUsable = given && given->IsActiveAndEnabled() && given->IsInteractable();
    return isUsable ? given.Get() : FindNearest(control, side, false);
}

void UINavigationSides::OnMove(MoveEvent& event) {
    const bool isSideways = event.direction == MoveDirection::Left || event.direction == MoveDirection::Right;
    if (!isSideways) return;
    auto* control = Get<Selectable>();
    if (!control) return;
    const auto& given = event.direction == MoveDirection::Left ? left : right;
    // A target that is already set, such as the next control in a row, gives way only if a control
    // was assigned for this side. The nearest one merely fills a gap.
    if (event.next && !given) return;
    if (Selectable* next = Beside(*control, event.direction, given)) event.next = &next->Owner();
}

}  // namespace quib
