/*
 * Shows or hides the rumble option and picks one icon to match the active or ready device. It does
 * so when enabled and again whenever the device changes.
 */
#include "ui/options/UIRumbleSetting.h"

#include "core/data/Names.h"
#include "engine/data/Describe.h"
#include "input/InputManager.h"
#include "input/haptics/IRumbleDevice.h"
#include "ui/navigation/UINavigationLoop.h"

namespace quib {

REGISTER_COMPONENT(UIRumbleSetting)

void UIRumbleSetting::OnEnabled() {
    if (InputManager* input = InputManager::Main())
        WhileEnabled(input->Rumblers().OnActiveOrReadyChanged, &UIRumbleSetting::DeviceChanged);
    ShowDevice();
}

void UIRumbleSetting::ShowDevice() {
    InputManager* input = InputManager::Main();
    const IRumbleDevice* device = input ? input->Rumblers().ActiveOrReady() : nullptr;
    if (settingContainer) {
        settingContainer->SetActive(device);
        auto* loop = settingContainer->GetInParents<UINavigationLoop>();
        // Must follow SetActive, since the loop links only items that are active at that moment.
        if (loop) loop->UpdateLoop();
    }
    UpdateIcon(device);
}

void UIRumbleSetting::UpdateIcon(const IRumbleDevice* device) {
    Ref<Object> chosen;
    if (!device) chosen = noRumbleIcon;
    for (const RumbleDeviceIcon& icon : rumbleIcons)
        if (device && IsSameName(icon.deviceName, device->Name())) chosen = icon.deviceIcon;
    // Covers an unknown device, and also a missing one if noRumbleIcon isn't assigned.
    if (!chosen) chosen = fallbackRumbleIcon;

    // Compares objects, not entries, so an icon shared by several devices stays visible if any of
    // them matches.
    for (const RumbleDeviceIcon& icon : rumbleIcons)
        if (icon.deviceIcon) icon.deviceIcon->SetActive(icon.deviceIcon == chosen);
    for (const Ref<Object>& icon : {noRumbleIcon, fallbackRumbleIcon})
        if (icon) icon->SetActive(icon == chosen);
}

}  // namespace quib
