#include "battle/hud/markers/UIPlayerInvisibility.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIPlayerInvisibility)

void UIPlayerInvisibility::OnEnabled() {
    element = Owner().GetInParents<MovingElement>();
    if (!element) SetEnabled(false);
}

/// Checks every frame, as ghosts come and go with every step of a plan.
void UIPlayerInvisibility::OnFrame() {
    const MovingElement* ghost = element->Ghost();
    SetShouldBeVisible(!element->IsVisible() && !(ghost && ghost->MainCell()));
}

}  // namespace quib
