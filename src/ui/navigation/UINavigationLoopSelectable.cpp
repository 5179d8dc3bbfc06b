/*
 * Lets the loop, once known, decide where a move leads; the control's usual navigation applies
 * only without one.
 */
#include "ui/navigation/UINavigationLoopSelectable.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UINavigationLoopSelectable)

void UINavigationLoopSelectable::OnMove(MoveEvent& event) {
    if (loop)
        loop->OnMove(Owner(), event);
    else
        Selectable::OnMove(event);
}

void UINavigationLoopSelectable::OnSelect() {
    Selectable::OnSelect();
    if (loop) loop->OnSelect(Owner());
}

}  // namespace quib
