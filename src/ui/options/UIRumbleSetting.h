#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

class IRumbleDevice;

/// Shows the option for rumble only to players who have something that can do it, and what that is.
class UIRumbleSetting : public Component {
protected:
    void OnEnabled() override;

private:
    struct RumbleDeviceIcon {
        std::string deviceName;  // "GamepadRumbler"; small and capital letters are the same
        Ref<Object> deviceIcon;

        BOOST_DESCRIBE_CLASS(RumbleDeviceIcon, (), (deviceName, deviceIcon), (), ())
    };

    void DeviceChanged(bool, IRumbleDevice*) { ShowDevice(); }
    void ShowDevice();
    void UpdateIcon(const IRumbleDevice* device);

    Ref<Object> settingContainer;
    std::vector<RumbleDeviceIcon> rumbleIcons;
    Ref<Object> fallbackRumbleIcon;  // for a device without an icon of its own
    Ref<Object> noRumbleIcon;

    BOOST_DESCRIBE_CLASS(UIRumbleSetting, (Component), (), (),
                         (settingContainer, rumbleIcons, fallbackRumbleIcon, noRumbleIcon))
};

}  // namespace quib
