#pragma once

#include <boost/describe/enum.hpp>

#include "engine/input/ActionReference.h"
#include "engine/objects/Component.h"
#include "input/labels/PreviewTemplateHost.h"
#include "input/labels/UIInputLabelTemplate.h"

namespace engine {
class Device;
}

namespace quib {

class InputManager;

/// Shows the control for an action on the current device:
///
///     {"class": "UIInputLabel", "inputAction": "input/actions.json/Battle/reset",
///      "inputTypes": ["Gamepad", "MouseAndKeyboard"]}
///
/// Creates the picture as a child of its own object.
class UIInputLabel : public Component {
public:
    using Feature = UIInputLabelTemplate::Feature;
    /// Selects one of the keys for a direction, or for less and more. Controls without such keys, like a
    /// stick, only show with `All`.
    enum class KeyDirection { All, Up, Down, Left, Right, Less, More };
    BOOST_DESCRIBE_NESTED_ENUM(KeyDirection, All, Up, Down, Left, Right, Less, More)

    /// Returns false if there is nothing to show for the action. With `updateLabel`, also refreshes the
    /// display.
    bool SetAction(const ActionReference& action, bool updateLabel = true);
    const ActionReference& Action() const { return inputAction; }
    void Refresh() { UpdateLabel(); }
    void UpdateLabel();

    Feature features = Feature::None;
    Ref<Object> legend;  // explains the action in a diagram

protected:
    void OnEnabled() override;
    void OnDestroyed() override { instance.Destroy(); }

private:
    void InputTypeChanged(InputType, InputType) { SetAction(inputAction); }
    void DeviceChanged(Device*, Device*) { SetAction(inputAction); }
    std::optional<UIInputLabelsLibrary::Label> FindLabel() const;
    const Ref<Object>& FindTemplate(const UIInputLabelsLibrary::Label& label) const;
    UIInputLabelsAppearance::Context GetContext() const;
    void ApplyLabel(const Ref<Object>& wanted, const UIInputLabelsLibrary::Label* label);

    ActionReference inputAction;
    Ref<UIInputLabelsDevice> fixedDevice;  // always shows this device
    UIInputLabelsAppearance::Context context = UIInputLabelsAppearance::Context::Automatic;
    InputTypeMask inputTypes = InputTypeMask::All;  // shows nothing with other input types
    bool isLesson = false;  // uses the input type that lessons teach; see InputTypeForLessons.h
    KeyDirection keyDirection = KeyDirection::All;
    Ref<Object> noLabelActivate;    // active while there is no label
    Ref<Object> noLabelDeactivate;  // inactive while there is no label

    InputType inputType = InputType::Undefined;
    int bindingIndex = -1;
    PreviewTemplateHost instance;
    bool wasEnabled = false;

    BOOST_DESCRIBE_CLASS(UIInputLabel, (Component), (features, legend), (),
                         (inputAction, fixedDevice, context, inputTypes, isLesson, keyDirection,
                          noLabelActivate, noLabelDeactivate))
};

}  // namespace quib
