/*
 * Turns a performed input action into a submit of the button beside it, after filtering by the
 * current input type.
 */
#include "spare/menus/UIInputActionTrigger.h"

#include "engine/data/Describe.h"
#include "engine/input/InputAction.h"
#include "engine/objects/Object.h"
#include "input/InputManager.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

REGISTER_COMPONENT(UIInputActionTrigger)

void UIInputActionTrigger::OnEnabled() {
    InputAction* found = action.Resolve();
    // If the action doesn't resolve, nothing is subscribed until the component is enabled again.
    if (found) WhileEnabled(found->OnPerformed, &UIInputActionTrigger::ActionPerformed);
}

void UIInputActionTrigger::ActionPerformed(const ActionEvent&) {
    const InputManager* input = InputManager::Main();
    const InputType type = input ? input->CurrentInputType() : InputType::Undefined;
    // An undefined input type, or no InputManager at all, lets the press through whatever the mask
    // says.
    if (type != InputType::Undefined && !HasAny(inputTypes, ToFlag(type))) return;
    if (auto* button = Get<QuibButton>()) button->OnSubmit();
}

}  // namespace quib
