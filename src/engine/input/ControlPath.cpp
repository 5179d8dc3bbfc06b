/*
 * Parses texts such as "<Gamepad>/leftStick/up" into a control and a part of it, and reads that
 * part from a device. Parse refuses whatever doesn't fit together, so Read has nothing left to
 * check. A single axis or direction is returned in x, whichever axis it came from.
 */
#include "engine/input/ControlPath.h"

#include <algorithm>
#include <iterator>

#include "engine/input/Device.h"

namespace engine {

// The place of a name becomes its Part, so both must keep the same order: "up" at place 3 becomes
// Part(3).
static constexpr std::string_view partNames[] = {"", "x", "y", "up", "down", "left", "right"};

static bool HasParts(ControlType type) {
    return type != ControlType::Button && type != ControlType::Trigger;
}

std::optional<ControlPath> ControlPath::Parse(std::string_view text) {
    size_t end = text.find(">/");
    if (!text.starts_with('<') || end == text.npos) return std::nullopt;
    std::optional<DeviceKind> kind = FindDeviceKind(text.substr(1, end - 1));
    if (!kind) return std::nullopt;

    std::string_view name = text.substr(end + 2);
    std::string_view partName;
    if (size_t slash = name.find('/'); slash != name.npos) {
        partName = name.substr(slash + 1);
        name = name.substr(0, slash);
        // A slash with nothing after it is an error and doesn't mean the whole control.
        if (partName.empty()) return std::nullopt;
    }
    std::optional<Control> control = Control::Find(*kind, name);
    auto part = std::ranges::find(partNames, partName);
    if (!control || part == std::end(partNames)) return std::nullopt;
    // Buttons and triggers have a single value, so "<Keyboard>/w/up" is refused.
    if (!partName.empty() && !HasParts(control->Type())) return std::nullopt;
    return ControlPath{*control, Part(part - partNames)};
}

// Directions are never negative: a stick at (0.2, -0.7) gives 0.7 for Down and 0 for Up.
glm::vec2 ControlPath::Read(const Device& device) const {
    glm::vec2 value = device.Value(control);
    switch (part) {
        case Part::Whole: return value;
        case Part::X: return {value.x, 0};
        case Part::Y: return {value.y, 0};
        case Part::Up: return {std::max(0.0f, value.y), 0};
        case Part::Down: return {std::max(0.0f, -value.y), 0};
        case Part::Left: return {std::max(0.0f, -value.x), 0};
        case Part::Right: return {std::max(0.0f, value.x), 0};
    }
    return value;
}

}  // namespace engine
