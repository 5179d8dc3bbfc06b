#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

class IRumbleDevice;

/// Offers the strength of the rumble only where something can rumble, and shows what that is.
class UIRumbleSetting : public UiComponent {
public:
    struct RumbleDeviceIcon {
        std::string deviceName;  // "GamepadRumbler"
        Ref<Object> deviceIcon;

        BOOST_DESCRIBE_CLASS(RumbleDeviceIcon, (), (deviceName, deviceIcon), (), ())
    };

protected:
    void OnEnabled() override;

private:
    void DeviceChanged(bool, IRumbleDevice*) { Update(); }
    void Update();
    void UpdateIcon(const IRumbleDevice* device);

    Ref<Object> settingContainer;
    std::vector<RumbleDeviceIcon> rumbleIcons;
    Ref<Object> fallbackRumbleIcon;  // for devices without an icon of their own
    Ref<Object> noRumbleIcon;

    BOOST_DESCRIBE_CLASS(UIRumbleSetting, (UiComponent), (), (),
                         (settingContainer, rumbleIcons, fallbackRumbleIcon, noRumbleIcon))
};

}  // namespace quib
