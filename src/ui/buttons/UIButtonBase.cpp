/*
 * Passes clicks on to OnClick, from the QuibButton if OnEnabled found one, else from the pointer,
 * but never from both.
 */
#include "ui/buttons/UIButtonBase.h"

#include "ui/buttons/QuibButton.h"

namespace quib {

void UIButtonBase::OnEnabled() {
    button = Get<QuibButton>();
    if (button) WhileEnabled(button->OnClick, &UIButtonBase::OnClick);
}

void UIButtonBase::OnDisabled() {
    button = nullptr;
}

void UIButtonBase::OnPointerClick(const PointerEvent&) {
    if (!button) OnClick();
}

}  // namespace quib
