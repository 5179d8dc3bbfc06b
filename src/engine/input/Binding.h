#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/input/ControlPath.h"

namespace engine {

/// One way to trigger an action: a control, or several that make up two directions (`up` to `right`) or one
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
    std::string groups;  // the control schemes it belongs to, with ";" between them

    bool IsFor(std::string_view scheme) const;

    /// Returns the names that mean nothing.
    std::vector<std::string> Connect();
    bool Uses(Control control) const;
    glm::vec2 Read(const Device& device) const;
    /// The first of its controls that is held there.
    Control HeldControl(const Device& device) const;

private:
    struct Part {
        ControlPath path;
        glm::vec2 direction;  // none: as it is
    };

    std::vector<Part> parts;

    BOOST_DESCRIBE_CLASS(Binding, (), (path, up, down, left, right, negative, positive, groups), (), ())
};

/// The names in a list with ";" between them.
std::vector<std::string_view> SplitGroups(std::string_view groups);

}  // namespace engine
