#pragma once

#include <boost/describe/enum.hpp>

#include "input/labels/UIInputLabelsDiagramTemplate.h"

namespace quib {

/// Shows an icon of the current device, or a diagram that explains its controls.
class UIInputDeviceVisual : public Component {
public:
    enum class VisualType { Undefined, Icon, Diagram };
    BOOST_DESCRIBE_NESTED_ENUM(VisualType, Undefined, Icon, Diagram)

    void UpdateController();

protected:
    void OnEnabled() override;
    void OnDestroyed() override { diagramInstance.Destroy(); }

private:
    using InputConfig = UIInputLabelsDiagramTemplate::InputConfig;

    void InputTypeChanged(InputType, InputType) { UpdateController(); }
    void DeviceChanged(Device*, Device*) { UpdateController(); }
    Ref<Object> PictureOf(const UIInputLabelsDevice::Visuals& visuals) const;

    VisualType visualType = VisualType::Icon;
    InputTypeMask limitToInputTypes = InputTypeMask::All;
    InputConfig inputDefault{.action = {}, .show = true, .prompt = false, .legend = true};
    std::vector<InputConfig> inputs;        // settings for actions that differ from the default
    UIInputLabelsDevice::Visuals fallback;  // for devices without pictures

    PreviewTemplateHost diagramInstance;

    BOOST_DESCRIBE_CLASS(UIInputDeviceVisual, (Component), (), (),
                         (visualType, limitToInputTypes, inputDefault, inputs, fallback))
};

}  // namespace quib
