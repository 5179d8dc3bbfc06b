#pragma once

#include <optional>

#include "game/catalog/GameFlags.h"
#include "input/UIInputLabelsDevice.h"

namespace engine {
class InputAction;
class Binding;
}  // namespace engine

namespace quib {

/// The labels of all controls on all devices: `content/input/labels.json`, loaded by the InputManager.
///
///     library.GetLabel(*reset, binding, InputType::Gamepad)   // the red button on the right
class UIInputLabelsLibrary : public Asset {
public:
    /// The family to assume if the device isn't known, by input type and platform.
    struct FallbackDevice {
        InputTypeMask inputTypes = InputTypeMask::None;
        GamePlatform platforms = GamePlatform::None;
        Ref<UIInputLabelsDevice> device;

        BOOST_DESCRIBE_CLASS(FallbackDevice, (), (inputTypes, platforms, device), (), ())
    };

    /// A control's label, with everything needed to show it.
    struct Label {
        UIInputLabelsDevice::InputControlLabel control;  // has an appearance if the device family has one
        std::string displayString;                       // the control's translated name

        const std::string& Text() const { return control.label.empty() ? displayString : control.label; }
    };

    /// The label for a binding of the action. If there is no binding (-1) or no label for it, looks for
    /// another binding that suits the player.
    std::optional<Label> GetLabel(const InputAction& action, int bindingIndex, InputType inputType) const;
    /// The label for a single control.
    std::optional<Label> GetLabel(std::string_view controlPath, InputType inputType) const;

    /// The family of the current device if that has this input type, or else of a connected one, or else the
    /// most likely.
    const UIInputLabelsDevice* GetFallbackDevice(InputType inputType, GamePlatform platform) const;
    /// The family of the current device if its input type is in the mask, or else of one the player is likely
    /// to use.
    const UIInputLabelsDevice* GetCurrentDevice(InputTypeMask inputTypes) const;
    /// Undefined matches any type.
    const UIInputLabelsDevice* GetDevice(std::string_view layoutName, InputType inputType) const;
    const UIInputLabelsDevice* GetDevice(InputType inputType) const;

    /// The control that represents a binding. For several keys, that is the first.
    static const std::string& MainPath(const Binding& binding);

    /// The family's label for a control. `layout` must be one of the family's own.
    static std::optional<Label> LabelOn(const UIInputLabelsDevice& device, std::string_view layout,
                                        std::string_view controlPath);

private:
    std::vector<Ref<UIInputLabelsDevice>> devices;
    std::vector<FallbackDevice> fallbackDevices;
    // Kept for builds for this console. No code reads them.
    UIInputLabelsDevice::Visuals switchHandheld, switchJoyCon;
    Ref<UIInputLabelsDevice> proController;

    BOOST_DESCRIBE_CLASS(UIInputLabelsLibrary, (Asset), (), (),
                         (devices, fallbackDevices, switchHandheld, switchJoyCon, proController))
};

}  // namespace quib
