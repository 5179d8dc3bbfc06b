/*
 * Turns the events of a frame into fingers that go down, move and go up, with the left mouse
 * button as one of them. It runs on OnRead, when the devices are up to date. Read first ages the
 * fingers it has, then handles the events in their order, and last reports the movement of those
 * still down. A finger starts out as a tap and loses that for good once it is held too long or
 * moved too far.
 */
#include "engine/input/Fingers.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/basics/Time.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Raise.h"
#include "engine/input/Devices.h"

namespace engine {

using Type = DeviceEvent::Type;

Fingers::Fingers() {
    auto& devices = World::Current().Part<Devices>();
    // The button may be pressed before the mouse moves for the first time, and the press event
    // carries no place.
    mousePlace = devices.MousePosition();
    devices.OnRead.Subscribe(this, &Fingers::Read);
}

bool Fingers::IsOverUi(glm::vec2 place) const {
    return uiArea && uiArea->Covers(place);
}

void Fingers::Read() {
    World& world = World::Current();
    // Done before the events, so that a finger going down in this frame starts at 0 seconds.
    for (Finger& finger : fingers) {
        finger.previous = finger.place;
        finger.downSeconds += world.time.Delta(Clock::Unscaled);
        // A finger that lies still sends no events, so its time has to be checked here.
        CheckTap(finger);
    }
    for (const DeviceEvent& event : world.Part<Devices>().CurrentEvents())
        Handle(event);
    for (Finger& finger : fingers)
        NotifyMovement(finger);
    if (!fingers.empty()) Raise(OnGesture, "OnGesture");
}

void Fingers::Handle(const DeviceEvent& event) {
    switch (event.type) {
        case Type::FingerDown: PutDown(event.number, event.value); break;
        case Type::FingerMoved: Move(event.number, event.value); break;
        case Type::FingerUp:
            // The last stretch counts too: it can still turn a tap into a drag.
            Move(event.number, event.value);
            Lift(event.number, true);
            break;
        case Type::AllReleased: LiftAll(); break;
        case Type::Connected: break;
        case Type::Disconnected:
            if (event.control.kind == DeviceKind::Touchscreen) LiftAll();
            break;
        case Type::Changed:
            if (event.control.kind == DeviceKind::Mouse) HandleMouse(event);
            break;
    }
}

void Fingers::HandleMouse(const DeviceEvent& event) {
    if (event.control == MouseControl::Position) {
        mousePlace = event.value;
        Move(mouse, mousePlace);
    } else if (event.control == MouseControl::Left) {
        if (event.value.x > 0)
            PutDown(mouse, mousePlace);
        else
            Lift(mouse, true);
    }
}

void Fingers::PutDown(int index, glm::vec2 place) {
    // A finger that is already down keeps its start and its time.
    if (Find(index)) return;
    Finger& finger = fingers.emplace_back();
    finger.index = index;
    finger.start = finger.place = finger.previous = place;
    finger.startedOverUi = IsOverUi(place);
    Raise(OnDown, "OnDown", finger);
}

void Fingers::Move(int index, glm::vec2 place) {
    Finger* finger = Find(index);
    if (!finger) return;
    finger->place = place;
    CheckTap(*finger);
}

void Fingers::Lift(int index, bool mayTap) {
    Finger* finger = Find(index);
    if (!finger) return;
    // Read reports movements only after all events, when this finger is gone, so its last one is
    // reported here.
    NotifyMovement(*finger);
    finger->isDown = false;
    finger->isTap &= mayTap;
    Raise(OnUp, "OnUp", *finger);
    if (finger->isTap) Raise(OnTap, "OnTap", *finger);
    // Removed only now, so that listeners to OnUp and OnTap still find it in Down().
    std::erase_if(fingers, [&](const Finger& one) { return one.index == index; });
}

void Fingers::LiftAll() {
    while (!fingers.empty())
        Lift(fingers.back().index, false);
}

void Fingers::NotifyMovement(Finger& finger) {
    if (finger.place != finger.previous) Raise(OnMoved, "OnMoved", finger);
}

void Fingers::CheckTap(Finger& finger) const {
    const auto& screen = World::Current().Part<Screen>();
    // Without a known resolution, 96 dots per inch are assumed at density 1. There, 0.08 inches
    // are 7.68 pixels.
    float dotsPerInch = screen.DotsPerInch() > 0 ? screen.DotsPerInch() : 96 * screen.Density();
    float moved = glm::distance(finger.place, finger.start) / dotsPerInch;
    // Never set back to true: a finger that returns to its start has still been dragged.
    if (finger.downSeconds > tapSeconds || moved > tapInches) finger.isTap = false;
}

Finger* Fingers::Find(int index) {
    auto found = std::ranges::find(fingers, index, &Finger::index);
    return found == fingers.end() ? nullptr : &*found;
}

}  // namespace engine
