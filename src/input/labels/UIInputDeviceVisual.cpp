/*
 * Chooses a picture for the current device and lets diagramInstance show it. Each change of input
 * type or device runs the whole choice again through UpdateController.
 */
#include "input/labels/UIInputDeviceVisual.h"

#include "engine/data/Describe.h"
#include "input/InputManager.h"

namespace quib {

REGISTER_COMPONENT(UIInputDeviceVisual)

void UIInputDeviceVisual::OnEnabled() {
    if (InputManager* input = InputManager::Main()) {
        WhileEnabled(input->OnCurrentInputTypeChanged, &UIInputDeviceVisual::InputTypeChanged);
        WhileEnabled(input->OnCurrentDeviceChanged, &UIInputDeviceVisual::DeviceChanged);
    }
    // Also runs without an input manager, which shows the fallback.
    UpdateController();
}

Ref<Object> UIInputDeviceVisual::PictureOf(const UIInputLabelsDevice::Visuals& visuals) const {
    switch (visualType) {
        case VisualType::Icon: return visuals.deviceIcon;
        case VisualType::Diagram: return visuals.helpDiagram;
        case VisualType::Undefined: break;
    }
    // An undefined type has no picture, not even from the fallback, so any instance shown is
    // removed.
    return nullptr;
}

void UIInputDeviceVisual::UpdateController() {
    const InputManager* input = InputManager::Main();
    const UIInputLabelsDevice* device =
        input && input->labels ? input->labels->GetCurrentDevice(limitToInputTypes) : nullptr;
    Ref<Object> picture = device ? PictureOf(device->visuals) : Ref<Object>();
    // Covers a missing manager, missing labels, no matching device and a device without this kind
    // of picture.
    if (!picture) picture = PictureOf(fallback);
    diagramInstance.ChangeTemplate(picture, Owner());
    Object* shown = diagramInstance.CurrentInstance();
    auto* diagram = shown ? shown->Get<UIInputLabelsDiagramTemplate>() : nullptr;
    // Done even if the template has stayed the same and its instance was kept.
    if (diagram && visualType == VisualType::Diagram) diagram->UpdateDiagram(inputs, inputDefault);
}

}  // namespace quib
