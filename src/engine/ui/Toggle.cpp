/*
 * Clicks and submits both flip the value through SetOn, while the base class shows the control's
 * state. The mark stays enabled and only fades its alpha.
 */
#include "engine/ui/Toggle.h"

#include "engine/data/Describe.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

REGISTER_COMPONENT(Toggle)
REGISTER_CALL(Toggle, SetOn)

void Toggle::OnEnabled() {
    Selectable::OnEnabled();
    UpdateMark(true);
}

void Toggle::SetOn(bool value) {
    // Also ends the round if a listener sets the same value again.
    if (isOn == value) return;
    SetOnSilently(value);
    MakeCalls(onChanged, *this);
    OnChanged(value);
}

void Toggle::SetOnSilently(bool value) {
    isOn = value;
    UpdateMark(false);
}

void Toggle::UpdateMark(bool instant) {
    if (mark) mark->FadeTint(Color().WithA(isOn ? 1 : 0), instant ? 0 : colors.fadeSeconds);
}

void Toggle::OnPointerClick(const PointerEvent& event) {
    if (event.button == PointerButton::Left) OnSubmit();
}

void Toggle::OnSubmit() {
    if (IsInteractable()) SetOn(!isOn);
}

}  // namespace engine
