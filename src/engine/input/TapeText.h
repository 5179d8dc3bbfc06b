#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/input/DeviceEvent.h"

namespace engine {

// How a tape writes device events:
//
//     press Keyboard/escape             connect Gamepad2 XboxGamepad
//     release Keyboard/escape           disconnect Gamepad2
//     release all                       finger 0 down 640 360
//     set Gamepad2/leftStick 0.5 -1     finger 0 moved 650 360
//     set Mouse/position 640 360        finger 0 up 650 360

using Words = std::vector<std::string_view>;

std::string WriteDeviceEvent(const DeviceEvent& event);
/// Nullopt if the words make no sense.
std::optional<DeviceEvent> ReadDeviceEvent(const Words& words);

}  // namespace engine
