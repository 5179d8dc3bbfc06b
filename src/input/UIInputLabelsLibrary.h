#pragma once

#include <optional>

#include "game/catalog/GameFlags.h"
#include "input/UIInputLabelsDevice.h"

namespace engine {
class InputAction;
class Binding;
}  // namespace engine

namespace quib {

/// What the controls of all devices look like: `content/input/labels.json`, which belongs to the
/// InputManager.
///
///     library.GetLabel(*reset, binding, InputType::Gamepad)   // the red button on the right
class UIInputLabelsLibrary : public Asset {
public:
    /// For players whose device isn't known, by what they play with and on what.
    struct FallbackDevice {
        InputTypeMask inputTypes = InputTypeMask::None;
        GamePlatform platforms = GamePlatform::None;
        Ref<UIInputLabelsDevice> device;

        BOOST_DESCRIBE_CLASS(FallbackDevice, (), (inputTypes, platforms, device), (), ())
    };

    /// A control's label, with all that it needs to be shown.
    struct Label {
        UIInputLabelsDevice::InputControlLabel control;  // has an appearance if its family has one
        std::string displayString;                       // the control's name in the player's language

        const std::string& Text() const { return control.label.empty() ? displayString : control.label; }
    };

    /// For this binding of the action. With none (-1), or with one that no label is for, it is another that
    /// suits the player.
    std::optional<Label> GetLabel(const InputAction& action, int bindingIndex, InputType inputType) const;
    /// For a control on its own.
    std::optional<Label> GetLabel(std::string_view controlPath, InputType inputType) const;

    /// The family in hand, if it is of this type, then one that is connected, then the most likely one.
    const UIInputLabelsDevice* GetFallbackDevice(InputType inputType, GamePlatform platform) const;
    /// The family in hand, if it is one of these; else that of what the player uses, or is likely to use.
    const UIInputLabelsDevice* GetCurrentDevice(InputTypeMask inputTypes) const;
    /// An undefined type stands for any.
    const UIInputLabelsDevice* GetDevice(std::string_view layoutName, InputType inputType) const;
    const UIInputLabelsDevice* GetDevice(InputType inputType) const;

    /// The control that stands for a binding. For several keys it is the first.
    static const std::string& MainPath(const Binding& binding);

    /// How this family shows it; the layout is one of the family's own.
    static std::optional<Label> LabelOn(const UIInputLabelsDevice& device, std::string_view layout,
                                        std::string_view controlPath);

private:
    std::vector<Ref<UIInputLabelsDevice>> devices;
    std::vector<FallbackDevice> fallbackDevices;

    BOOST_DESCRIBE_CLASS(UIInputLabelsLibrary, (Asset), (), (), (devices, fallbackDevices))
};

}  // namespace quib
