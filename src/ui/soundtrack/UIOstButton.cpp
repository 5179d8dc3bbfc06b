/*
 * Chooses the next control for a move event: the set neighbours for left and right, the sibling
 * before or after for up and down, wrapping around at the list's ends.
 */
#include "ui/soundtrack/UIOstButton.h"

#include "engine/data/Describe.h"
#include "ui/levels/FindSibling.h"

namespace quib {

REGISTER_COMPONENT(UIOstButton)

Selectable* UIOstButton::FindSiblingButton(int direction) const {
    return FindSibling<Selectable>(*this, direction, AtListEnd::WrapAround);
}

void UIOstButton::OnMove(MoveEvent& event) {
    Selectable* next = nullptr;
    switch (event.direction) {
        case MoveDirection::Left: next = navigateLeft.Get(); break;
        case MoveDirection::Right: next = navigateRight.Get(); break;
        case MoveDirection::Up: next = FindSiblingButton(-1); break;
        case MoveDirection::Down: next = FindSiblingButton(1); break;
        default: break;
    }
    // Without a target, event.next stays as it came in.
    if (next) event.next = &next->Owner();
}

}  // namespace quib
