#include "app/Monkey.h"

#include <fmt/format.h>

#include <iterator>

#include "engine/input/TapeText.h"

namespace quib {

using namespace engine;
using Type = DeviceEvent::Type;

std::string Monkey::MakeTape(int frames) {
    tape = fmt::format("tape 1\nseed {}\n", random.Range(0, 1000));
    for (frame = 1; frame < frames; ++frame)
        for (int acts = random.Range(-2, 3); acts > 0; --acts)
            Act();
    Write(0, "end");
    return tape;
}

void Monkey::Act() {
    int deed = random.Range(0, 1000);
    if (deed < 400) return Click();
    if (deed < 550) return Drag();
    if (deed < 600) return DragWithMouse();
    if (deed < 800) return PressAnything();
    if (deed < 970) return UseGamepad();
    if (deed < 980) return UnplugDevice();
    if (deed < 987) return Resize();
    if (deed < 993) return ChangeFrameTime();
    LoseFocus();
}

void Monkey::Click() {
    glm::vec2 place = AnyPlace();
    Write(0, fmt::format("{} {} {}", random.Range(0, 2) ? "tap" : "click", place.x, place.y));
}

void Monkey::Drag() {
    int finger = random.Range(0, 3);
    int length = random.Range(1, 12);
    Write(0, {Type::FingerDown, TouchControl::Position, finger, AnyPlace()});
    for (int i = 1; i < length; ++i)
        Write(i, {Type::FingerMoved, TouchControl::Position, finger, AnyPlace()});
    Write(length, {Type::FingerUp, TouchControl::Position, finger, AnyPlace()});
}

void Monkey::DragWithMouse() {
    int length = random.Range(1, 12);
    for (int i = 0; i <= length; ++i) {
        Write(i, {Type::Changed, MouseControl::Position, 1, AnyPlace()});
        if (i == 0) Write(i, {Type::Changed, MouseControl::Left, 1, {1, 0}});
    }
    Write(length, {Type::Changed, MouseControl::Left, 1, {0, 0}});
}

void Monkey::PressAnything() {
    static constexpr Key usual[] = {Key::Escape, Key::Enter, Key::Space, Key::Left,
                                    Key::Right,  Key::Up,    Key::Down,  Key::Tab};
    Control control = usual[random.Range(0, int(std::size(usual)))];
    if (random.Range(0, 4) == 0) control = Key(random.Range(int(Key::A), int(Key::KeypadPeriod) + 1));
    if (random.Range(0, 8) == 0) control = MouseControl(random.Range(0, int(MouseControl::Forward) + 1));
    if (control.Name().empty()) return;
    Write(0, {Type::Changed, control, 1, {1, 0}});
    Write(random.Range(0, 40), {Type::Changed, control, 1, {0, 0}});
    if (random.Range(0, 8) == 0)
        Write(0, {Type::Changed, MouseControl::Scroll, 1, {random.Range(-1, 2), random.Range(-3, 4)}});
}

void Monkey::UseGamepad() {
    int number = random.Range(1, 3);
    Control control = GamepadControl(random.Range(0, int(GamepadControl::Dpad) + 1));
    glm::vec2 value(1, 0);
    if (control.Type() != ControlType::Button) value = {random.Range(-1, 2), random.Range(-1, 2)};
    if (control.Type() == ControlType::Trigger) value = {random.Range(0.0f, 1.0f), 0};
    Write(0, {Type::Changed, control, number, value});
    Write(random.Range(0, 40), {Type::Changed, control, number, {0, 0}});
}

/// Keys that are still held down on it are released much later, or never.
void Monkey::UnplugDevice() {
    static constexpr DeviceKind kinds[] = {DeviceKind::Gamepad, DeviceKind::Gamepad, DeviceKind::Keyboard,
                                           DeviceKind::Mouse, DeviceKind::Touchscreen};
    DeviceKind kind = kinds[random.Range(0, int(std::size(kinds)))];
    int number = kind == DeviceKind::Gamepad ? random.Range(1, 3) : 1;
    Write(0, {Type::Disconnected, Control(kind, 0), number});
    if (random.Range(0, 2)) Write(random.Range(0, 20), {Type::Connected, Control(kind, 0), number});
}

void Monkey::Resize() {
    // a height of 1 pixel: minimized
    static constexpr glm::ivec2 sizes[] = {{1280, 720}, {720, 1280}, {640, 1},
                                           {1, 1},      {2560, 300}, {320, 240}};
    glm::ivec2 size = sizes[random.Range(0, int(std::size(sizes)))];
    screen = size;
    Write(0, fmt::format("screen {} {} {}", size.x, size.y, random.Range(1, 3)));
}

void Monkey::ChangeFrameTime() {
    static constexpr double paces[] = {0, 0.001, 1.0 / 144, 1.0 / 60, 1.0 / 60, 1.0 / 30, 0.25, 5};
    Write(0, fmt::format("seconds {}", paces[random.Range(0, int(std::size(paces)))]));
    Write(random.Range(1, 30), "seconds 0.02");
}

void Monkey::LoseFocus() {
    bool isPhone = random.Range(0, 2);
    Write(0, isPhone ? "paused yes" : "focus no");
    Write(0, "release all");
    Write(random.Range(0, 20), isPhone ? "paused no" : "focus yes");
}

void Monkey::Write(int later, const std::string& what) {
    tape += fmt::format("frame {} {}\n", frame + later, what);
}

void Monkey::Write(int later, const DeviceEvent& event) {
    Write(later, WriteDeviceEvent(event));
}

glm::vec2 Monkey::AnyPlace() {
    return {random.Range(0.0f, screen.x), random.Range(0.0f, screen.y)};
}

}  // namespace quib
