/*
 * Keeps the current values of one device in a list indexed by control.
 */
#include "engine/input/Device.h"

#include <algorithm>

namespace engine {

Device::Device(DeviceKind kind, int number, std::string layout)
    : kind(kind), number(number), layout(std::move(layout)), values(Control::maxCount) {
    // The parameter has been moved from by now, so the member is tested.
    if (this->layout.empty()) this->layout = NameOf(kind);
}

glm::vec2 Device::Value(Control control) const {
    // A control of another kind reads as 0, so any device can be asked about any control.
    return control.kind == kind ? values[control.index] : glm::vec2(0);
}

bool Device::IsPressed(Control control) const {
    return Value(control).x >= 0.5f;
}

void Device::SetMotors(float low, float high) {
    // In this order, NaN becomes 0.
    motors = {std::min(1.0f, std::max(0.0f, low)), std::min(1.0f, std::max(0.0f, high))};
}

}  // namespace engine
