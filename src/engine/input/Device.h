#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "engine/input/Control.h"
#include "engine/references/Tracked.h"

namespace engine {

/// A keyboard, a mouse, a touch screen or a gamepad. Once it is disconnected, every Ref to it is null.
class Device : public Tracked {
public:
    Device(DeviceKind kind, int number, std::string layout);

    DeviceKind Kind() const { return kind; }
    /// Counts the devices of one kind, from 1.
    int Number() const { return number; }
    /// The name of its kind, or of a family within it: "XboxGamepad".
    const std::string& Layout() const { return layout; }

    /// Controls with a single value give it in x.
    glm::vec2 Value(Control control) const;
    bool IsPressed(Control control) const;

    /// The motors of a gamepad, from 0 to 1: the slow, heavy one and the fast, light one. They run until the
    /// next call.
    void SetMotors(float low, float high);
    glm::vec2 Motors() const { return motors; }

private:
    friend class Devices;

    DeviceKind kind;
    int number;
    std::string layout;
    std::vector<glm::vec2> values;  // by control
    glm::vec2 motors{0};
    std::vector<Control> moved;        // motions in this frame
    std::vector<Control> movedBefore;  // and in the last one
    int lastUse = 0;
    bool hasPosition = false;
};

}  // namespace engine
