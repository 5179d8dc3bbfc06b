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

/// Shows what the player presses for an action, on the device in hand:
///
///     {"class": "UIInputLabel", "inputAction": "input/actions.json/Battle/reset",
///      "inputTypes": ["Gamepad", "MouseAndKeyboard"]}
///
/// It makes the picture below its own object, which lies where that is wanted.
class UIInputLabel : public Component {
public:
    using Feature = UIInputLabelTemplate::Feature;
    /// Which key of those that steer, or of the two for less and more. Whatever steers by itself, like a
    /// stick, is only there for `All`.
    enum class Way { All, Up, Down, Left, Right, Less, More };
    BOOST_DESCRIBE_NESTED_ENUM(Way, All, Up, Down, Left, Right, Less, More)

    /// False if the action has nothing to be shown. The label is only brought up to date if it should be.
    bool SetAction(const ActionReference& action, bool updateLabel = true);
    const ActionReference& Action() const { return inputAction; }
    void Refresh() { UpdateLabel(); }
    void UpdateLabel();

    Feature features = Feature::None;
    Ref<Object> legend;  // that says what it is good for, in a diagram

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
    Ref<UIInputLabelsDevice> fixedDevice;  // always shown as on this one
    UIInputLabelsAppearance::Context context = UIInputLabelsAppearance::Context::Automatic;
    InputTypeMask inputTypes = InputTypeMask::All;  // with others in hand there is nothing to be seen
    bool isLesson = false;                          // shows what lessons teach; see AsTaught.h
    Way way = Way::All;
    Ref<Object> noLabelActivate;    // there instead of it
    Ref<Object> noLabelDeactivate;  // only there together with it

    InputType inputType = InputType::Undefined;
    int bindingIndex = -1;
    PreviewTemplateHost instance;
    bool wasEnabled = false;

    BOOST_DESCRIBE_CLASS(UIInputLabel, (Component), (features, legend), (),
                         (inputAction, fixedDevice, context, inputTypes, isLesson, way, noLabelActivate,
                          noLabelDeactivate))
};

}  // namespace quib
