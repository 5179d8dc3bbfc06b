/*
 * Gathers what the actions report and passes it to the EventSystem when OnUiEvents fires. The
 * action handlers store a direction or a flag and touch no control themselves. Read first uses up
 * what they stored, then hands on the device events in their order, and last decides whether the
 * mouse may highlight anything. Keys and mouse take turns through isMouseResting: a move by keys
 * sets it, a change on the mouse clears it.
 */
#include "engine/ui/UiInput.h"

#include <cmath>

#include "engine/basics/Time.h"
#include "engine/input/ActionMap.h"
#include "engine/input/Devices.h"
#include "engine/log/Log.h"
#include "engine/ui/EventSystem.h"

namespace engine {

// A held direction repeats, after a longer first wait.
constexpr double firstRepeatSeconds = 0.5;
constexpr double repeatSeconds = 0.1;

UiInput::UiInput() {
    World::Current().Part<Devices>();
    World::Current().Part<EventSystem>();
    World::Current().OnUiEvents.Subscribe(this, &UiInput::Read);
}

static InputAction* Find(const ActionMap& map, std::string_view name) {
    InputAction* action = map.Find(name);
    Check(action, "the input map \"{0}\" has no action \"{1}\" for the UI", map.Name(), name);
    return action;
}

void UiInput::SetActions(ActionMap* map) {
    // The old map must stop reporting first. The held direction goes with it, because the cancel
    // event that would clear it no longer arrives and the repeat would not end.
    subscriptions.EndAll();
    held = MoveDirection::None;
    if (!map) return;
    if (InputAction* navigate = Find(*map, "navigate")) {
        subscriptions.Add(navigate->OnPerformed, this, &UiInput::Navigate);
        subscriptions.Add(navigate->OnCanceled, this, &UiInput::StopNavigating);
    }
    if (InputAction* submit = Find(*map, "submit"))
        subscriptions.Add(submit->OnPerformed, this, &UiInput::Submit);
    if (InputAction* cancel = Find(*map, "cancel"))
        subscriptions.Add(cancel->OnPerformed, this, &UiInput::Cancel);
}

static MoveDirection DirectionOf(glm::vec2 value) {
    // Below 0.5 on both axes counts as no direction. Otherwise the longer axis wins and a tie goes
    // to the vertical: (-0.7, 0.2) is Left, (0.6, 0.6) is Up.
    if (std::abs(value.x) < 0.5f && std::abs(value.y) < 0.5f) return MoveDirection::None;
    if (std::abs(value.x) > std::abs(value.y))
        return value.x > 0 ? MoveDirection::Right : MoveDirection::Left;
    return value.y > 0 ? MoveDirection::Up : MoveDirection::Down;
}

void UiInput::Navigate(const ActionEvent& event) {
    const MoveDirection direction = DirectionOf(event.value);
    // More values in the same direction must not restart the first wait. Falling back below the
    // threshold arrives as None and ends the repeat.
    if (direction == held) return;
    held = moved = direction;
    nextRepeat = World::Current().time.Exact(Clock::Unscaled) + firstRepeatSeconds;
}

void UiInput::StopNavigating(const ActionEvent&) {
    held = MoveDirection::None;
}

void UiInput::Read() {
    ReadKeys();
    const auto& devices = World::Current().Part<Devices>();
    for (const DeviceEvent& event : devices.CurrentEvents())
        Handle(event);
    // Follows the events, since Handle may just have woken the mouse. A resting mouse keeps its
    // place while its left button is down.
    if (devices.IsCursorLocked()) isMouseResting = false;  // a click could hit anything
    // A cursor that is hidden or not in use must not light up what it rests on.
    if (devices.IsCursorLocked() || (isMouseResting && !devices.IsPressed(MouseControl::Left)))
        World::Current().Part<EventSystem>().MovePointer(EventSystem::mouse, {-1, -1});
}

void UiInput::ReadKeys() {
    auto& events = World::Current().Part<EventSystem>();
    const double now = World::Current().time.Exact(Clock::Unscaled);
    // The tolerance lets a frame count that comes a hair too early. A direction pressed at 10.0
    // repeats at about 10.5, then 10.6. The next time is counted from now, so a long frame causes
    // one repeat and not a burst.
    if (held != MoveDirection::None && now > nextRepeat - Time::tolerance) {
        moved = held;
        nextRepeat = now + repeatSeconds;
    }
    // Taking the value out makes each report act once.
    const auto direction = std::exchange(moved, MoveDirection::None);
    if (direction != MoveDirection::None) {
        isMouseResting = true;
        events.Move(direction);
    }
    if (std::exchange(isSubmitted, false)) events.Submit();
    if (std::exchange(isCanceled, false)) events.Cancel();
}

void UiInput::Handle(const DeviceEvent& event) {
    auto& events = World::Current().Part<EventSystem>();
    constexpr int mouse = EventSystem::mouse;
    switch (event.type) {
        case DeviceEvent::Type::FingerDown:
            // The pointer moves first, so that the press lands where the finger is.
            events.MovePointer(event.number, event.value);
            return events.Press(event.number);
        case DeviceEvent::Type::FingerMoved: return events.MovePointer(event.number, event.value);
        case DeviceEvent::Type::FingerUp:
            events.MovePointer(event.number, event.value);
            return events.Release(event.number);
        case DeviceEvent::Type::AllReleased: return events.ReleaseAll();
        case DeviceEvent::Type::Changed: break;
        default: return;
    }
    if (event.control.kind != DeviceKind::Mouse) return;
    // While resting, the pointer may have been put at (-1, -1). It returns to the real position
    // before a click or scroll is passed on.
    if (std::exchange(isMouseResting, false))
        events.MovePointer(mouse, World::Current().Part<Devices>().MousePosition());
    const auto control = MouseControl(event.control.index);
    if (control == MouseControl::Position) return events.MovePointer(mouse, event.value);
    if (control == MouseControl::Scroll) return events.Scroll(mouse, event.value);
    // Controls past Middle are not passed on, so the cast below gets buttons up to Middle.
    if (control > MouseControl::Middle) return;
    const auto button = PointerButton(control);  // both in the order left, right, middle
    event.value.x > 0 ? events.Press(mouse, button) : events.Release(mouse, button);
}

}  // namespace engine
