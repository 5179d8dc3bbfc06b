/*
 * Shows or hides the rumble setting and picks one icon, depending on the device that is active or
 * ready. Each change of device leads to Update, which asks the input manager again instead of
 * using the event's arguments.
 */
#include "ui/settings/UIRumbleSetting.h"

#include <boost/algorithm/string/predicate.hpp>

#include "engine/data/Describe.h"
#include "input/InputManager.h"
#include "input/haptics/IRumbleDevice.h"
#include "ui/navigation/UINavigationLoop.h"

namespace quib {

REGISTER_COMPONENT(UIRumbleSetting)

void UIRumbleSetting::OnEnabled() {
    InputManager* input = InputManager::Main();
    if (input)
        WhileEnabled(input->Rumblers().OnRumbleActiveOrReadyDeviceChanged, &UIRumbleSetting::DeviceChanged);
    Update();
}

void UIRumbleSetting::Update() {
    InputManager* input = InputManager::Main();
    const IRumbleDevice* device = input ? input->Rumblers().GetActiveOrReadyRumbleDevice() : nullptr;
    if (settingContainer) {
        settingContainer->SetActive(device);
        // The container is activated before the loop is updated, so that the loop finds it in its
        // new state.
        auto* loop = settingContainer->GetInParents<UINavigationLoop>();
        if (device && loop) loop->UpdateLoop();
    }
    UpdateIcon(device);
}

void UIRumbleSetting::UpdateIcon(const IRumbleDevice* device) {
    Ref<Object> shown = device ? nullptr : noRumbleIcon;
    // Names match regardless of case, and the last match wins. A match without an icon ends at the
    // fallback.
    for (const RumbleDeviceIcon& icon : rumbleIcons)
        if (device && boost::iequals(icon.deviceName, device->Name())) shown = icon.deviceIcon;
    if (!shown) shown = fallbackRumbleIcon;

    std::vector<Ref<Object>> all{noRumbleIcon, fallbackRumbleIcon};
    for (const RumbleDeviceIcon& icon : rumbleIcons)
        all.push_back(icon.deviceIcon);
    // Comparing with the chosen icon lets several device names share one object.
    for (const auto& icon : all)
        if (icon) icon->SetActive(icon == shown);
}

}  // namespace quib
