#pragma once

#include "engine/events/Subscriptions.h"
#include "engine/frame/World.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class ActionMap;
class InputAction;
struct ActionEvent;
struct DeviceEvent;

/// Takes what the player does to the UI: first the keys, then mouse and fingers.
class UiInput : public WorldPart {
public:
    UiInput();

    /// The map's actions "navigate", "submit" and "cancel" are for the selected control, as long as the map
    /// is enabled. None: there are only pointers.
    void SetActions(ActionMap* map);

private:
    void Navigate(const ActionEvent& event);
    void StopNavigating(const ActionEvent& event);
    void Submit(const ActionEvent&) { isSubmitted = true; }
    void Cancel(const ActionEvent&) { isCanceled = true; }

    void Read();
    void ReadKeys();
    void Take(const DeviceEvent& event);

    Subscriptions subscriptions;  // to the map's actions

    // What the actions have said in this frame.
    MoveDirection moved = MoveDirection::None;
    bool isSubmitted = false;
    bool isCanceled = false;

    MoveDirection held = MoveDirection::None;
    double nextRepeat = 0;        // unscaled
    bool isMouseResting = false;  // keys have chosen since it was last used
};

}  // namespace engine
