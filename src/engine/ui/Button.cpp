/*
 * Leads clicks, submits and authored calls to Press, which makes the button's own calls and then
 * tells its listeners.
 */
#include "engine/ui/Button.h"

#include "engine/data/Describe.h"

namespace engine {

REGISTER_COMPONENT(Button)
REGISTER_CALL(Button, Press)

void Button::Press() {
    if (!IsActiveAndEnabled() || !IsInteractable()) return;
    MakeCalls(onClick, *this);
    OnClick();
}

void Button::OnPointerClick(const PointerEvent& event) {
    if (event.button == PointerButton::Left) Press();
}

void Button::OnSubmit() {
    if (!IsInteractable()) return;
    // Starts before Press, so the pressed look comes before the effects of the calls.
    Start(ShowPressed());
    Press();
}

/// Keys press the button, too, and that should be seen.
Routine Button::ShowPressed() {
    DoStateTransition(SelectionState::Pressed, false);
    co_await Wait::ForUnscaledSeconds(colors.fadeSeconds);
    // State is read after the wait, so changes in the meantime count.
    DoStateTransition(State(), false);
}

}  // namespace engine
