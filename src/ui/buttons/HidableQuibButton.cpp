/*
 * Gives QuibButton a hidden look that, while set, replaces its locked, performed and standard
 * looks.
 */
#include "ui/buttons/HidableQuibButton.h"

#include "engine/data/Describe.h"
#include "engine/ui/EventSystem.h"

namespace quib {

REGISTER_COMPONENT(HidableQuibButton)

void HidableQuibButton::SetHidden(bool value) {
    if (hidden == value) return;
    hidden = value;
    auto& events = World::Current().Part<EventSystem>();
    // Hiding the selected button leaves nothing selected; showing it again doesn't select it back.
    if (hidden && events.Selected() == &Owner()) events.Select(nullptr);
    DoStateTransition(State(), false);
}

void HidableQuibButton::DoStateTransition(SelectionState state, bool instant) {
    if (!Owner().IsActiveInTree()) return;
    if (hidden) return ShowLook(hiddenColor, hiddenSprite, hiddenTrigger, instant, Lasting::Stay);
    ResetTrigger(hiddenTrigger);
    QuibButton::DoStateTransition(state, instant);
}

// Isn't asked when alwaysShowInputLabel is set, so such a label can stay even while hidden.
bool HidableQuibButton::ShowInputLabelForState(SelectionState state) const {
    return !hidden && QuibButton::ShowInputLabelForState(state);
}

}  // namespace quib
