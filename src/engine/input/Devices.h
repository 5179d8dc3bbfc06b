#pragma once

#include <memory>

#include "engine/frame/World.h"
#include "engine/input/Device.h"
#include "engine/input/DeviceEvent.h"

namespace engine {

/// The player's input devices. The window reports what happens to them, and so do tapes and tests:
///
///     auto& devices = world.Part<Devices>();
///     devices.Press(Key::Escape);
///     devices.Release(Key::Escape);
///
/// All events are read at the start of the next frame, one after the other, so that a press and a release in
/// the same frame are both seen. A device that was never connected is added with its first event.
class Devices : public WorldPart {
public:
    Devices();

    void Press(Control control, int number = 1) { Set(control, {1, 0}, number); }
    void Release(Control control, int number = 1) { Set(control, {0, 0}, number); }
    void Set(Control control, glm::vec2 value, int number = 1);
    /// Pixels from the lower left corner of the screen.
    void MoveMouse(glm::vec2 position) { Set(MouseControl::Position, position); }
    void Scroll(glm::vec2 notches) { Set(MouseControl::Scroll, notches); }
    void FingerDown(int finger, glm::vec2 position);
    void FingerMoved(int finger, glm::vec2 position);
    void FingerUp(int finger, glm::vec2 position);
    void Connect(DeviceKind kind, int number = 1, std::string layout = "");
    void Disconnect(DeviceKind kind, int number = 1);
    /// Releases everything. Fingers that are lifted by it make no taps.
    void ReleaseAll();
    void Report(DeviceEvent event);

    /// In the order of their connection.
    const std::vector<std::unique_ptr<Device>>& Connected() const { return devices; }
    /// Null if it isn't connected.
    Device* Find(DeviceKind kind, int number = 1) const;
    bool Has(DeviceKind kind) const;
    /// The one used last, or null.
    Device* CurrentGamepad() const;

    /// On any device.
    bool IsPressed(Control control) const;
    /// In this frame, even if it has been released since.
    bool WasPressed(Control control) const;
    glm::vec2 MousePosition() const;

    /// A locked cursor is hidden and stays where it is. The mouse then only reports how far it was moved.
    void SetCursorLocked(bool value) { isCursorLocked = value; }
    bool IsCursorLocked() const { return isCursorLocked; }

    /// The events that are being read, or were read in this frame.
    const std::vector<DeviceEvent>& CurrentEvents() const { return currentEvents; }

    /// The bool says whether it is connected now. If not, every Ref to it is already null.
    Multicast<Device*, bool> OnConnectionChanged;
    // While the devices are read, in this order:
    Multicast<Device*, Control> OnControlChanged;  // actions hear each change
    Multicast<> OnControlsRead;                    // and then see what has been held for long enough
    Multicast<> OnRead;                            // fingers and tapes look at all events

private:
    void Read();
    void Apply(const DeviceEvent& event);
    Device& FindOrAdd(DeviceKind kind, int number, const std::string& layout = "");
    void Remove(DeviceKind kind, int number);
    void Change(Device& device, Control control, glm::vec2 value);
    void MoveFirstFinger(const DeviceEvent& event);
    void StopMotions();
    void ReleaseControls(Device& device);

    std::vector<std::unique_ptr<Device>> devices;
    std::vector<DeviceEvent> waiting;
    std::vector<DeviceEvent> currentEvents;
    int uses = 0;
    int firstFinger = -1;  // none
    bool isCursorLocked = false;
};

}  // namespace engine
