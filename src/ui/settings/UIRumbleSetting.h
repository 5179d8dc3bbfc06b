#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

class IRumbleDevice;

/// Shows the rumble setting only if a device can rumble, with an icon of that device.
class UIRumbleSetting : public UiComponent {
public:
    struct RumbleDeviceIcon {
        std::string deviceName;  // such as "GamepadRumbler"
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
    Ref<Object> fallbackRumbleIcon;  // for devices without their own icon
    Ref<Object> noRumbleIcon;

    BOOST_DESCRIBE_CLASS(UIRumbleSetting, (UiComponent), (), (),
                         (settingContainer, rumbleIcons, fallbackRumbleIcon, noRumbleIcon))
};

}  // namespace quib
