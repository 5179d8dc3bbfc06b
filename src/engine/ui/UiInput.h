#pragma once

#include "engine/events/Subscriptions.h"
#include "engine/frame/World.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class ActionMap;
class InputAction;
struct ActionEvent;
struct DeviceEvent;

/// Passes the player's input on to the UI: first the keys, then mouse and fingers.
class UiInput : public WorldPart {
public:
    UiInput();

    /// While the map is enabled, its actions "navigate", "submit" and "cancel" act on the selected control.
    /// With null, there are only pointers.
    void SetActions(ActionMap* map);
    /// Until the mouse is used again, it highlights nothing.
    void RestMouse() { isMouseResting = true; }

private:
    void Navigate(const ActionEvent& event);
    void StopNavigating(const ActionEvent& event);
    void Submit(const ActionEvent&) { isSubmitted = true; }
    void Cancel(const ActionEvent&) { isCanceled = true; }

    void Read();
    void ReadKeys();
    void Handle(const DeviceEvent& event);

    Subscriptions subscriptions;  // to the map's actions

    // What the actions have reported in this frame.
    MoveDirection moved = MoveDirection::None;
    bool isSubmitted = false;
    bool isCanceled = false;

    MoveDirection held = MoveDirection::None;
    double nextRepeat = 0;        // unscaled
    bool isMouseResting = false;  // keys were used after the mouse
};

}  // namespace engine
