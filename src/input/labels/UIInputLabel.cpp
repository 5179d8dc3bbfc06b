/*
 * Shows the control bound to an input action and keeps it in step with the player's device.
 * SetAction turns the action into an input type and a binding index, FindLabel looks up a label
 * for that pair, FindTemplate picks the object to show it with, and ApplyLabel swaps the instance
 * and fills it in. A change of input type or device goes back through SetAction, because the
 * binding must be chosen again. Changed input names only need UpdateLabel.
 */
#include "input/labels/UIInputLabel.h"

#include "engine/data/Describe.h"
#include "engine/input/InputAction.h"
#include "engine/log/Log.h"
#include "engine/ui/UiRect.h"
#include "game/flow/shell/RunningPlatform.h"
#include "input/InputNames.h"
#include "input/InputTypeForLessons.h"

namespace quib {

REGISTER_COMPONENT(UIInputLabel)

void UIInputLabel::OnEnabled() {
    // Must come before the refresh below, since UpdateLabel returns early until this is set. A
    // SetAction call before then just stores its result.
    wasEnabled = true;
    if (InputManager* input = InputManager::Main()) {
        WhileEnabled(input->OnCurrentInputTypeChanged, &UIInputLabel::InputTypeChanged);
        WhileEnabled(input->OnCurrentDeviceChanged, &UIInputLabel::DeviceChanged);
    }
    WhileEnabled(World::Current().Part<InputNames>().OnInputNamesUpdated, &UIInputLabel::UpdateLabel);
    // Passes false so that the display is built once, by the next line. That line also runs
    // without an action, to switch the noLabel objects.
    if (inputAction.IsAssigned()) SetAction(inputAction, false);
    UpdateLabel();
}

bool UIInputLabel::SetAction(const ActionReference& action, bool updateLabel) {
    // Cleared first, so that a failed call leaves Undefined behind, for which FindLabel finds no
    // label.
    inputType = InputType::Undefined;
    bindingIndex = -1;
    const InputAction* found = action.Resolve();
    if (!Check(found, "UIInputLabel on {0}: No or invalid input action reference.", Owner().Name()))
        return false;
    const InputManager* input = InputManager::Main();
    InputType type = input ? input->CurrentInputType() : InputType::Undefined;
    // A fixed device overrides what the player holds. Gamepad is the last resort, for example
    // without an InputManager.
    if (fixedDevice && fixedDevice->inputType != InputType::Undefined) type = fixedDevice->inputType;
    if (type == InputType::Undefined) type = InputType::Gamepad;

    inputAction = action;
    int binding = -1;
    // Touch needs no binding: it succeeds with an index of -1, which FindLabel has to allow for.
    if (type != InputType::Touch) {
        binding = found->FindBinding(InputManager::ControlSchemeForInputType(type));
        const UIInputLabelsLibrary* library = input ? input->labels.Get() : nullptr;
        const UIInputLabelsDevice* fallback =
            binding < 0 && library ? library->GetFallbackDevice(type, RunningPlatform::Current().Get())
                                   : nullptr;
        // The fallback device only lends its binding. The inputType stored below stays the one
        // asked for.
        if (fallback && fallback->inputType != InputType::Undefined)
            binding = found->FindBinding(InputManager::ControlSchemeForInputType(fallback->inputType));
        // The action is already stored here, so the next change of input type or device tries it
        // again.
        if (binding < 0) {
            if (updateLabel) UpdateLabel();
            return false;
        }
    }
    inputType = type;
    bindingIndex = binding;
    if (updateLabel) UpdateLabel();
    return true;
}

static const std::string& PathOf(const Binding& binding, UIInputLabel::KeyDirection keyDirection) {
    using KeyDirection = UIInputLabel::KeyDirection;
    return keyDirection == KeyDirection::Up     ? binding.up
           : keyDirection == KeyDirection::Down ? binding.down
           : keyDirection == KeyDirection::Left ? binding.left
           : keyDirection == KeyDirection::Less ? binding.negative
           : keyDirection == KeyDirection::More ? binding.positive
                                                : binding.right;
}

std::optional<UIInputLabelsLibrary::Label> UIInputLabel::FindLabel() const {
    const InputManager* input = InputManager::Main();
    const InputAction* action = inputAction.IsAssigned() ? inputAction.Resolve() : nullptr;
    if (!input || !input->labels || !action || inputType == InputType::Undefined) return std::nullopt;
    const InputType inHand = input->CurrentInputType();
    // Tests the input type in use, not the member inputType, which can come from fixedDevice. A
    // fixed gamepad with inputTypes set to MouseAndKeyboard thus shows gamepad controls, but only
    // while mouse and keyboard are in use.
    if (!HasAny(inputTypes, ToFlag(isLesson ? InputTypeForLessons(inHand) : inHand))) return std::nullopt;
    if (keyDirection != KeyDirection::All) {
        if (bindingIndex < 0) return std::nullopt;
        const std::string& path = PathOf(action->Bindings()[bindingIndex], keyDirection);
        return path.empty() ? std::nullopt : input->labels->GetLabel(path, inputType);
    }
    if (!fixedDevice) return input->labels->GetLabel(*action, bindingIndex, inputType);
    if (bindingIndex < 0) return std::nullopt;
    return UIInputLabelsLibrary::LabelOn(*fixedDevice, fixedDevice->GetFallbackLayout(),
                                         UIInputLabelsLibrary::MainPath(action->Bindings()[bindingIndex]));
}

const Ref<Object>& UIInputLabel::FindTemplate(const UIInputLabelsLibrary::Label& label) const {
    // Gives the returned reference something to refer to after the function ends.
    static const Ref<Object> none;
    if (!label.control.appearance) {
        LogWarning("UIInputLabel on {0}: No appearance set for label {1}", Owner().Name(), label.Text());
        return none;
    }
    const Ref<Object>& found = label.control.appearance->GetTemplateForContext(GetContext());
    if (!found)
        LogWarning("UIInputLabel on {0}: No template for context {1} in {2}", Owner().Name(),
                   NameOf(GetContext()), label.control.appearance->Path());
    return found;
}

UIInputLabelsAppearance::Context UIInputLabel::GetContext() const {
    using Context = UIInputLabelsAppearance::Context;
    if (context != Context::Automatic) return context;
    const Object* parent = Owner().Parent();
    return parent && UiRect::Find(*parent) ? Context::UI : Context::Sprite;
}

void UIInputLabel::UpdateLabel() {
    if (!wasEnabled) return;
    const auto label = FindLabel();
    // The label pointer refers to the local optional and is valid only during this call. The
    // template can be empty even if there is a label.
    ApplyLabel(label ? FindTemplate(*label) : Ref<Object>(), label ? &*label : nullptr);
}

void UIInputLabel::ApplyLabel(const Ref<Object>& wanted, const UIInputLabelsLibrary::Label* label) {
    instance.ChangeTemplate(wanted, Owner());
    if (Object* shown = instance.CurrentInstance()) {
        // Dereferencing label relies on there being no instance when wanted is empty, because
        // UpdateLabel passes a null label only together with an empty template.
        if (auto* filled = shown->Get<UIInputLabelTemplate>()) filled->UpdateLabel(*label, features);
        if (UiRect* rect = UiRect::Find(*shown)) {  // wide keys grow away from the pivot
            const glm::vec2 corner = UiRect::Of(Owner()).Pivot();
            rect->SetAnchors(corner, corner);
            rect->SetPivot(corner);
            rect->SetAnchoredPosition({0, 0});
        }
    }
    // Depends on the template, not the label, so a label without a usable template counts as no
    // label.
    if (noLabelActivate) noLabelActivate->SetActive(!wanted);
    if (noLabelDeactivate) noLabelDeactivate->SetActive(bool(wanted));
}

}  // namespace quib
