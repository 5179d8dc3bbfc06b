/*
 * Finds the label a device family has for a control. GetLabel first settles which of the family's
 * layouts fits the requested one, then takes the first label that MatchesPath accepts, and only
 * then asks the fallback family. Layouts and labels are both searched in their stored order, so
 * special entries have to stand before general ones.
 */
#include "input/UIInputLabelsDevice.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/input/Devices.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_ASSET(UIInputLabelsDevice)

namespace {

constexpr std::string_view anyDevice = "*";

/// For example, "XboxGamepad" is based on "Gamepad".
bool IsBasedOn(std::string_view layout, std::string_view base) {
    // Every string ends with an empty one, so an empty base is refused.
    return !base.empty() && layout.ends_with(base);
}

/// Splits "<Gamepad>/leftStick/y" into "Gamepad" and "leftStick/y".
struct PathParts {
    // The parts are views into `path`, which must outlive them. Without a slash, all of it is the
    // layout and `control` stays empty.
    explicit PathParts(std::string_view path) {
        const size_t slash = std::min(path.find('/'), path.size());
        layout = path.substr(0, slash);
        if (layout.starts_with('<') && layout.ends_with('>')) layout = layout.substr(1, layout.size() - 2);
        if (slash < path.size()) control = path.substr(slash + 1);
    }
    std::string_view layout, control;
};

}  // namespace

bool UIInputLabelsDevice::InputControlLabel::MatchesPath(std::string_view ownLayout,
                                                         std::string_view actionControlPath) const {
    if (controlPath == actionControlPath) return true;
    if (controlPath.empty()) return false;
    const PathParts own(controlPath), wanted(actionControlPath);
    if (!Check(controlPath.find('/') != controlPath.npos,
               "InputControlLabel: Control path has less than two components: {0}", controlPath))
        return false;
    if (!Check(!own.control.empty() && !own.control.starts_with('{'),
               "InputControlLabel: Control path second component does not have a name (maybe it's a usage?): "
               "{0}",
               controlPath))
        return false;
    // A label for "<Gamepad>/leftStick/y" has two slashes and is not used for the whole
    // "<Gamepad>/leftStick", which has one.
    if (std::ranges::count(actionControlPath, '/') < std::ranges::count(controlPath, '/')) return false;
    if (ownLayout.empty() || wanted.layout.empty()) {
        LogWarning("InputControlLabel: Expected path to contain layout (got '{0}' and '{1}')", own.layout,
                   actionControlPath);
        return false;
    }
    // Either layout may be the more special one: a binding for "Gamepad" fits a family of
    // "XboxGamepad", and the reverse.
    if (wanted.layout != anyDevice && ownLayout != anyDevice && !IsBasedOn(wanted.layout, ownLayout) &&
        !IsBasedOn(ownLayout, wanted.layout)) {
        LogWarning("InputControlLabel: Layouts in path don't match but devices did: {0} is not based on {1}",
                   wanted.layout, ownLayout);
        return false;
    }
    if (!wanted.control.starts_with(own.control)) return false;
    // The shorter path has to end at a slash, so "leftStick" covers "leftStick/y" but not
    // "leftStickPress".
    return wanted.control.size() == own.control.size() || wanted.control[own.control.size()] == '/';
}

std::string_view UIInputLabelsDevice::MatchingLayout(std::string_view layoutName) const {
    for (const std::string& layout : layouts)
        if (IsBasedOn(layoutName, layout)) return layout;
    return {};
}

bool UIInputLabelsDevice::HasConnectedDevice() const {
    return std::ranges::any_of(World::Current().Part<Devices>().Connected(),
                               [&](const auto& device) { return MatchesLayout(device->Layout()); });
}

std::string_view UIInputLabelsDevice::GetFallbackLayout() const {
    for (const std::string& layout : layouts)
        if (!layout.empty()) return layout;
    LogWarning("UIInputLabelsDevice: No layout defined to use as fallback on {0}", Name());
    return {};
}

bool UIInputLabelsDevice::ShouldUseFallbackLayout(std::string_view layout) {
    return layout.empty() || layout == "Gamepad";
}

const UIInputLabelsDevice::InputControlLabel* UIInputLabelsDevice::GetLabel(
    std::string_view layoutName, std::string_view controlPath) const {
    const std::string_view ownLayout = MatchingLayout(layoutName);
    // A family that does not know the layout doesn't ask its fallback either.
    if (ownLayout.empty()) return nullptr;
    std::string path(controlPath);
    // Bare paths get the requested layout, so "south" on "XboxGamepad" becomes
    // "<XboxGamepad>/south", because MatchesPath needs a layout to compare.
    if (!path.starts_with('<') && !path.starts_with(anyDevice))
        path = "<" + std::string(layoutName) + ">/" + path;
    auto found = std::ranges::find_if(
        labels, [&](const InputControlLabel& label) { return label.MatchesPath(ownLayout, path); });
    if (found != labels.end()) return &*found;
    return fallbackLabels ? fallbackLabels->GetLabel(layoutName, controlPath) : nullptr;
}

}  // namespace quib
