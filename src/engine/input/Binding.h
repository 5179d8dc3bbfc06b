#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/input/ControlPath.h"

namespace engine {

/// One way to trigger an action: a single control, or several that make up two axes (`up` to `right`) or one
/// (`negative`, `positive`):
///
///     {"path": "<Gamepad>/leftStick", "groups": "Gamepad"}
///     {"up": "<Keyboard>/w", "down": "<Keyboard>/s", "left": "<Keyboard>/a", "right": "<Keyboard>/d",
///      "groups": "MouseAndKeyboard"}
class Binding {
public:
    std::string path;
    std::string up, down, left, right;
    std::string negative, positive;
    std::string groups;  // the control schemes it belongs to, separated by ";"

    bool IsFor(std::string_view scheme) const;

    /// Looks up the controls. Returns the names of those that don't exist.
    std::vector<std::string> Connect();
    bool Uses(Control control) const;
    glm::vec2 Read(const Device& device) const;
    /// The first of its controls that is held on the device.
    Control HeldControl(const Device& device) const;

private:
    struct Part {
        ControlPath path;
        glm::vec2 direction;  // 0 takes the control's value as it is
    };

    std::vector<Part> parts;

    BOOST_DESCRIBE_CLASS(Binding, (), (path, up, down, left, right, negative, positive, groups), (), ())
};

/// Splits a list of names separated by ";".
std::vector<std::string_view> SplitGroups(std::string_view groups);

}  // namespace engine
