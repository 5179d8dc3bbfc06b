/*
 * Collects reported events and applies them to the devices once a frame. Everything reported goes
 * through Report into waiting; Read takes that list and applies it event by event. Change stores
 * each new value and tells the listeners at once, so they see the devices as they were at that
 * event. When all events are applied, motions that have ended are set to 0, and only then are
 * OnControlsRead and OnRead raised.
 */
#include "engine/input/Devices.h"

#include <algorithm>

#include "engine/frame/Raise.h"

namespace engine {

using Type = DeviceEvent::Type;

Devices::Devices() {
    World::Current().OnReadDevices.Subscribe(this, &Devices::Read);
}

void Devices::Set(Control control, glm::vec2 value, int number) {
    Report({Type::Changed, control, number, value});
}

void Devices::FingerDown(int finger, glm::vec2 position) {
    Report({Type::FingerDown, TouchControl::Position, finger, position});
}

void Devices::FingerMoved(int finger, glm::vec2 position) {
    Report({Type::FingerMoved, TouchControl::Position, finger, position});
}

void Devices::FingerUp(int finger, glm::vec2 position) {
    Report({Type::FingerUp, TouchControl::Position, finger, position});
}

void Devices::Connect(DeviceKind kind, int number, std::string layout) {
    Report({Type::Connected, Control(kind, 0), number, {}, std::move(layout)});
}

void Devices::Disconnect(DeviceKind kind, int number) {
    Report({Type::Disconnected, Control(kind, 0), number});
}

void Devices::ReleaseAll() {
    Report({Type::AllReleased});
}

/// A fast mouse reports its position a dozen times a frame, and a stick its two axes one after the other.
static bool Replaces(const DeviceEvent& event, const DeviceEvent& last) {
    // Only the event directly before is compared. A press between two mouse positions keeps both
    // of them, so the press still happens at the right place.
    if (event.type != last.type || event.control != last.control || event.number != last.number) return false;
    if (event.type == Type::FingerMoved) return true;
    ControlType type = event.control.Type();
    return event.type == Type::Changed &&
           (type == ControlType::Position || type == ControlType::Motion || type == ControlType::Stick);
}

void Devices::Report(DeviceEvent event) {
    if (!waiting.empty() && Replaces(event, waiting.back())) {
        // Motions are distances, so they add up: (1, 0) and then (2, 0) become (3, 0). Of
        // positions and sticks only the latest value counts.
        if (event.control.Type() == ControlType::Motion) event.value += waiting.back().value;
        waiting.back() = std::move(event);
    } else {
        waiting.push_back(std::move(event));
    }
}

Device* Devices::Find(DeviceKind kind, int number) const {
    for (const auto& device : devices)
        if (device->kind == kind && device->number == number) return device.get();
    return nullptr;
}

bool Devices::Has(DeviceKind kind) const {
    return std::ranges::any_of(devices, [&](const auto& device) { return device->kind == kind; });
}

Device* Devices::CurrentGamepad() const {
    Device* current = nullptr;
    // Each use gets a higher number from uses, so no two devices tie.
    for (const auto& device : devices)
        if (device->kind == DeviceKind::Gamepad && (!current || device->lastUse > current->lastUse))
            current = device.get();
    return current;
}

bool Devices::IsPressed(Control control) const {
    return std::ranges::any_of(devices, [&](const auto& device) { return device->IsPressed(control); });
}

bool Devices::WasPressed(Control control) const {
    // Searches the events instead of the values, because a release later in the same frame has
    // already set the value back to 0.
    return std::ranges::any_of(currentEvents, [&](const DeviceEvent& event) {
        return event.type == Type::Changed && event.control == control && event.value.x >= 0.5f;
    });
}

glm::vec2 Devices::MousePosition() const {
    Device* mouse = Find(DeviceKind::Mouse);
    return mouse ? mouse->Value(MouseControl::Position) : glm::vec2(0);
}

void Devices::Read() {
    // The list is taken out first. What listeners report while it is being read goes into waiting
    // and is read in the next frame.
    currentEvents = std::exchange(waiting, {});
    // This has to come before the events are applied, since Change fills moved again.
    for (const auto& device : devices)
        device->movedBefore = std::exchange(device->moved, {});
    for (const DeviceEvent& event : currentEvents)
        Apply(event);
    StopMotions();
    Raise(OnControlsRead, "OnControlsRead");
    Raise(OnRead, "OnRead");
}

void Devices::Apply(const DeviceEvent& event) {
    switch (event.type) {
        case Type::Connected: FindOrAdd(event.control.kind, event.number, event.layout); break;
        case Type::Disconnected: Remove(event.control.kind, event.number); break;
        case Type::Changed:
            Change(FindOrAdd(event.control.kind, event.number), event.control, event.value);
            break;
        case Type::FingerDown:
        case Type::FingerMoved:
        case Type::FingerUp: MoveFirstFinger(event); break;
        case Type::AllReleased:
            // Later moves of a finger that was still down are then ignored until a finger goes
            // down anew.
            firstFinger = -1;
            for (const auto& device : devices)
                ReleaseControls(*device);
            break;
    }
}

Device& Devices::FindOrAdd(DeviceKind kind, int number, const std::string& layout) {
    // A device that is already there keeps its layout, even if it is reported as connected again.
    if (Device* device = Find(kind, number)) return *device;
    Device& device = *devices.emplace_back(std::make_unique<Device>(kind, number, layout));
    // Connecting counts as a use, so a gamepad that was just plugged in becomes the current one.
    device.lastUse = ++uses;
    Raise(OnConnectionChanged, "OnConnectionChanged", &device, true);
    return device;
}

void Devices::Remove(DeviceKind kind, int number) {
    Device* device = Find(kind, number);
    if (!device) return;
    // Happens while the device is still in the list, so that actions reading all connected devices
    // find its controls at rest and end normally.
    ReleaseControls(*device);
    auto place = std::ranges::find_if(devices, [&](const auto& one) { return one.get() == device; });
    // Keeps the device alive until the end of this method, because the listeners below still get a
    // pointer to it.
    std::unique_ptr<Device> removed = std::move(*place);
    devices.erase(place);
    device->Die();  // from here on every Ref to it is null
    Raise(OnConnectionChanged, "OnConnectionChanged", device, false);
}

void Devices::Change(Device& device, Control control, glm::vec2 value) {
    glm::vec2& current = device.values[control.index];
    ControlType type = control.Type();
    // The same value again is no news, except for a motion: moving by (3, 0) in two frames is two
    // movements. A motion of 0 that is 0 already is dropped.
    if (current == value && (type != ControlType::Motion || value == glm::vec2(0))) return;
    glm::vec2 delta = value - current;
    current = value;
    device.lastUse = ++uses;
    if (type == ControlType::Motion) device.moved.push_back(control);
    Raise(OnControlChanged, "OnControlChanged", &device, control);
    // A new position also yields a movement. A mouse going from (100, 50) to (103, 50) reports its
    // position first and then a delta of (3, 0). The first position has nothing to be compared
    // with and gives no delta.
    if (type != ControlType::Position) return;
    if (device.hasPosition)
        Change(device, device.kind == DeviceKind::Mouse ? Control(MouseControl::Delta) : TouchControl::Delta,
               delta);
    device.hasPosition = true;
}

void Devices::MoveFirstFinger(const DeviceEvent& event) {
    Device& screen = FindOrAdd(DeviceKind::Touchscreen, 1);
    // The touch screen's controls follow one finger at a time. A second finger is ignored, and
    // doesn't take over when the first is lifted; the next one to go down does.
    if (event.type == Type::FingerDown && firstFinger < 0) {
        firstFinger = event.number;
        screen.hasPosition = false;  // a new finger jumps there, which is no movement
    }
    if (event.number != firstFinger) return;
    // The position is set before the press and before the release, so that listeners to either
    // find the finger's place up to date.
    Change(screen, TouchControl::Position, event.value);
    if (event.type == Type::FingerDown) Change(screen, TouchControl::Press, {1, 0});
    if (event.type != Type::FingerUp) return;
    Change(screen, TouchControl::Press, {0, 0});
    firstFinger = -1;
}

/// Whatever wasn't moved in this frame stands still.
void Devices::StopMotions() {
    // Setting a motion to 0 puts it into moved once more. The next frame therefore tries again,
    // but Change ignores it, and the control drops out of both lists.
    for (const auto& device : devices)
        for (Control control : device->movedBefore)
            if (std::ranges::count(device->moved, control) == 0) Change(*device, control, {0, 0});
}

void Devices::ReleaseControls(Device& device) {
    // Positions are left alone: they have no state of rest, and 0 would be a jump to the corner.
    for (int i = 0; i < Control::maxCount; ++i)
        if (Control control(device.kind, uint8_t(i)); control.Type() != ControlType::Position)
            Change(device, control, {0, 0});
}

}  // namespace engine
