#pragma once

#include <glm/vec2.hpp>
#include <string>

#include "engine/input/Control.h"

namespace engine {

/// One event from a device.
struct DeviceEvent {
    enum class Type { Connected, Disconnected, Changed, FingerDown, FingerMoved, FingerUp, AllReleased };

    Type type;
    Control control = {};  // also says the kind of device
    int number = 1;        // of the device, or of the finger
    glm::vec2 value{0};
    std::string layout = "";  // when connected
};

}  // namespace engine
