/*
 * Decides which device family labels a control, and returns that family's label with the control's
 * name. The GetLabel overloads find a layout and a family, and LabelOn puts the result together.
 * GetFallbackDevice steps in where a path names no particular device, going by the device in hand,
 * the connected gamepads and the platform. Within `devices` the first fit wins, so their order
 * counts.
 */
#include "input/UIInputLabelsLibrary.h"

#include "engine/data/Describe.h"
#include "engine/input/Device.h"
#include "engine/input/InputAction.h"
#include "engine/log/Log.h"
#include "game/flow/shell/RunningPlatform.h"
#include "input/InputManager.h"
#include "input/InputNames.h"

namespace quib {

REGISTER_ASSET(UIInputLabelsLibrary)

namespace {

/// Extracts "Gamepad" from "<Gamepad>/south".
std::string_view LayoutIn(std::string_view path) {
    // In "<Gamepad>/south" the bracket closes at index 8, so 7 characters are taken from index 1.
    const size_t end = path.find('>');
    return path.starts_with('<') && end != path.npos ? path.substr(1, end - 1) : std::string_view();
}

}  // namespace

// One control stands for the whole binding: up for a direction, negative for an axis. The result
// refers into `binding` and can be empty.
const std::string& UIInputLabelsLibrary::MainPath(const Binding& binding) {
    for (const std::string* path : {&binding.path, &binding.up, &binding.negative})
        if (!path->empty()) return *path;
    return binding.positive;
}

std::optional<UIInputLabelsLibrary::Label> UIInputLabelsLibrary::LabelOn(const UIInputLabelsDevice& device,
                                                                         std::string_view layout,
                                                                         std::string_view controlPath) {
    const UIInputLabelsDevice::InputControlLabel* found = device.GetLabel(layout, controlPath);
    if (!found) return std::nullopt;
    Label label{*found, InputNames::NameOfControl(controlPath)};
    // `label` holds a copy, so filling in the family's appearance leaves the asset as it was.
    if (!label.control.appearance) label.control.appearance = device.defaultAppearance;
    return label;
}

std::optional<UIInputLabelsLibrary::Label> UIInputLabelsLibrary::GetLabel(std::string_view controlPath,
                                                                          InputType inputType) const {
    std::string_view layout = LayoutIn(controlPath);
    const UIInputLabelsDevice* fallback = GetFallbackDevice(inputType, RunningPlatform::Current().Get());
    // A path for "<Gamepad>" takes on the layout of the fallback family, so that GetDevice looks
    // for that layout, while "<Keyboard>/w" keeps "Keyboard".
    if (fallback && UIInputLabelsDevice::ShouldUseFallbackLayout(layout))
        layout = fallback->GetFallbackLayout();
    const UIInputLabelsDevice* device = GetDevice(layout, inputType);
    return device ? LabelOn(*device, layout, controlPath) : std::nullopt;
}

std::optional<UIInputLabelsLibrary::Label> UIInputLabelsLibrary::GetLabel(const InputAction& action,
                                                                          int bindingIndex,
                                                                          InputType inputType) const {
    auto bindingFor = [&](InputType type) {
        return action.FindBinding(InputManager::ControlSchemeForInputType(type));
    };
    auto pathOf = [&](int binding) { return MainPath(action.Bindings()[binding]); };
    // A negative index means no given binding: the first family of this type is taken, with the
    // action's binding for that type.
    if (bindingIndex < 0) {
        const UIInputLabelsDevice* device = GetDevice(inputType);
        const int binding = device ? bindingFor(device->inputType) : -1;
        if (binding < 0) return std::nullopt;
        return LabelOn(*device, device->GetFallbackLayout(), pathOf(binding));
    }
    if (auto label = GetLabel(pathOf(bindingIndex), inputType)) return label;

    const UIInputLabelsDevice* fallback = GetFallbackDevice(inputType, RunningPlatform::Current().Get());
    if (!fallback || fallback->inputType == InputType::Undefined) return std::nullopt;
    const int binding = bindingFor(fallback->inputType);
    if (binding < 0) return std::nullopt;
    // The given binding had no label, so the one for the fallback's type is tried, unless it is
    // the same one. After that, LabelOn asks the fallback family directly with its own layout,
    // whatever device the path names.
    if (binding != bindingIndex)
        if (auto label = GetLabel(pathOf(binding), fallback->inputType)) return label;
    return LabelOn(*fallback, fallback->GetFallbackLayout(), pathOf(binding));
}

const UIInputLabelsDevice* UIInputLabelsLibrary::GetFallbackDevice(InputType inputType,
                                                                   GamePlatform platform) const {
    // GetDevice below would take Undefined as any type, so it is turned away first.
    if (inputType == InputType::Undefined || platform == GamePlatform::None) return nullptr;
    const InputManager* input = InputManager::Main();
    const Device* inHand = input ? input->CurrentDevice() : nullptr;
    // The device in hand comes first, then a connected gamepad's family, and the table by platform
    // last.
    if (const auto* its = inHand ? GetDevice(inHand->Layout(), inputType) : nullptr) return its;
    if (inputType == InputType::Gamepad)
        for (const Ref<UIInputLabelsDevice>& device : devices)
            if (device && device->inputType == inputType && device->HasConnectedDevice()) return device.Get();
    for (const FallbackDevice& fallback : fallbackDevices)
        if (fallback.device && HasAny(fallback.platforms, platform) &&
            HasAny(fallback.inputTypes, ToFlag(inputType)))
            return fallback.device.Get();
    return nullptr;
}

const UIInputLabelsDevice* UIInputLabelsLibrary::GetCurrentDevice(InputTypeMask inputTypes) const {
    const InputManager* input = InputManager::Main();
    if (!input) return nullptr;
    InputType type = input->CurrentInputType();
    const bool isWanted = HasAny(inputTypes, ToFlag(type));
    // Undefined lets GetDevice accept a family of any type, so the layout alone decides for the
    // device in hand.
    if (const Device* inHand = input->CurrentDevice(); inHand && (type == InputType::Undefined || isWanted))
        if (const auto* device = GetDevice(inHand->Layout(), InputType::Undefined)) return device;
    if (!isWanted) {
        type = InputType::Touch;
        // The last match stays, so a mask with both types gives Gamepad, and one with neither
        // gives Touch.
        for (const InputType other : {InputType::MouseAndKeyboard, InputType::Gamepad})
            if (HasAny(inputTypes, ToFlag(other))) type = other;
    }
    return GetFallbackDevice(type, RunningPlatform::Current().Get());
}

const UIInputLabelsDevice* UIInputLabelsLibrary::GetDevice(std::string_view layoutName,
                                                           InputType inputType) const {
    if (layoutName.empty()) {
        LogWarning("UIGamepadLabelsAsset.GetDevice: layoutName null or empty");
        return nullptr;
    }
    // Undefined works as a wildcard for the type here, whereas the overload below refuses it.
    for (const Ref<UIInputLabelsDevice>& device : devices)
        if (device && (inputType == InputType::Undefined || device->inputType == inputType) &&
            device->MatchesLayout(layoutName))
            return device.Get();
    return nullptr;
}

const UIInputLabelsDevice* UIInputLabelsLibrary::GetDevice(InputType inputType) const {
    if (inputType == InputType::Undefined) {
        LogWarning("UIGamepadLabelsAsset.GetDevice: inputType is InputType.Undefined");
        return nullptr;
    }
    // Neither layout nor connection is checked, so this can be a family the player has no device
    // of.
    for (const Ref<UIInputLabelsDevice>& device : devices)
        if (device && device->inputType == inputType) return device.Get();
    return nullptr;
}

}  // namespace quib
