/*
 * Turns the control names of a binding into parts and reads them from a device as one vector.
 * Connect has to run first, and again after a name changes, because Uses, Read and HeldControl
 * look only at the parts it made. Groups are split and compared separately, straight from the
 * text.
 */
#include "engine/input/Binding.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/input/Device.h"

namespace engine {

// The names point into the given text, which must outlive them. "A;B;" gives A and B, but "A;;B"
// has an empty name in the middle.
std::vector<std::string_view> SplitGroups(std::string_view groups) {
    std::vector<std::string_view> names;
    while (!groups.empty()) {
        size_t end = std::min(groups.find(';'), groups.size());
        names.push_back(groups.substr(0, end));
        groups.remove_prefix(std::min(end + 1, groups.size()));
    }
    return names;
}

bool Binding::IsFor(std::string_view scheme) const {
    return std::ranges::count(SplitGroups(groups), scheme) > 0;
}

std::vector<std::string> Binding::Connect() {
    // The order matters to HeldControl, which returns the first held part.
    const struct {
        const std::string& path;
        glm::vec2 direction;
    } controls[] = {{path, {0, 0}},  {up, {0, 1}},        {down, {0, -1}},   {left, {-1, 0}},
                    {right, {1, 0}}, {negative, {-1, 0}}, {positive, {1, 0}}};
    std::vector<std::string> unknown;
    parts.clear();
    for (const auto& one : controls) {
        if (one.path.empty()) continue;
        if (std::optional<ControlPath> parsed = ControlPath::Parse(one.path))
            parts.push_back({*parsed, one.direction});
        else
            unknown.push_back(one.path);
    }
    return unknown;
}

bool Binding::Uses(Control control) const {
    return std::ranges::any_of(parts, [&](const Part& part) { return part.path.control == control; });
}

// Opposite directions cancel out: left and right together give 0. W and D give (1, 1), which is
// shortened to about (0.71, 0.71). Mouse motion bound through `path` keeps its full length.
glm::vec2 Binding::Read(const Device& device) const {
    glm::vec2 value(0);
    bool isDirection = false;
    for (const Part& part : parts) {
        glm::vec2 read = part.path.Read(device);
        bool isWhole = part.direction == glm::vec2(0);
        isDirection |= !isWhole || part.path.control.Type() == ControlType::Dpad;
        // A directed part counts only by x, which is where ControlPath::Read puts the value of a
        // single axis.
        value += isWhole ? read : part.direction * read.x;
    }
    // Nobody walks faster on the diagonal.
    return isDirection && glm::length(value) > 1 ? glm::normalize(value) : value;
}

Control Binding::HeldControl(const Device& device) const {
    for (const Part& part : parts)
        if (part.path.Read(device) != glm::vec2(0)) return part.path.control;
    return {};
}

}  // namespace engine
