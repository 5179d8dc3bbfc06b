/*
 * Lays an active look over those of HidableQuibButton and redraws the button when the flag
 * changes.
 */
#include "ui/buttons/ActivatableQuibButton.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ActivatableQuibButton)

void ActivatableQuibButton::SetActive(bool value) {
    if (active == value) return;
    active = value;
    DoStateTransition(State(), false);
}

void ActivatableQuibButton::DoStateTransition(SelectionState state, bool instant) {
    if (!Owner().IsActiveInTree()) return;
    // Comes before the hidden look and, as ShouldBeActive reads State(), before the performed
    // flash too.
    if (ShouldBeActive()) return ShowLook(activeColor, activeSprite, activeTrigger, instant, Lasting::Stay);
    ResetTrigger(activeTrigger);
    HidableQuibButton::DoStateTransition(state, instant);
}

}  // namespace quib
