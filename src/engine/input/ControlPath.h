#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <string_view>

#include "engine/input/Control.h"

namespace engine {

class Device;

/// A control as files name it: "<Keyboard>/escape", "<Gamepad>/leftStick". Controls with two axes can be
/// taken apart: "<Gamepad>/leftStick/y" goes both ways, "<Gamepad>/dpad/up" counts from the center.
struct ControlPath {
    static std::optional<ControlPath> Parse(std::string_view text);

    /// Controls with a single value give it in x.
    glm::vec2 Read(const Device& device) const;

    enum class Part { Whole, X, Y, Up, Down, Left, Right };

    Control control;
    Part part = Part::Whole;
};

}  // namespace engine
