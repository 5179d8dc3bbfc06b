/*
 * Passes its choice on to the viewer whenever the button on the same object is clicked.
 */
#include "app/scenes/ChoiceButton.h"

#include "app/scenes/EffectViewer.h"
#include "engine/data/Describe.h"
#include "engine/ui/Button.h"

namespace quib {

REGISTER_COMPONENT(ChoiceButton)

void ChoiceButton::OnEnabled() {
    WhileEnabled(Ref(Get<Button>())->OnClick, &ChoiceButton::Pressed);
}

void ChoiceButton::Pressed() {
    viewer->Choose(choice);
}

}  // namespace quib
