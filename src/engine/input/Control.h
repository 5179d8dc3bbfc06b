#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace engine {

enum class DeviceKind : uint8_t { Keyboard, Mouse, Touchscreen, Gamepad };

/// The keys by their place on a US keyboard, whatever is printed on them: W, A, S and D lie together
/// everywhere. The numbers are their USB codes.
enum class Key : uint8_t {
    // clang-format off
    A = 4, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Digit0,
    Enter, Escape, Backspace, Tab, Space, Minus, Equals, LeftBracket, RightBracket, Backslash,
    Semicolon = 51, Apostrophe, Backquote, Comma, Period, Slash, CapsLock,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, PrintScreen, ScrollLock, Pause,
    Insert, Home, PageUp, Delete, End, PageDown, Right, Left, Down, Up,
    NumLock, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter,
    Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, Keypad0, KeypadPeriod,
    LeftCtrl = 224, LeftShift, LeftAlt, LeftMeta, RightCtrl, RightShift, RightAlt, RightMeta,
    // clang-format on
};

enum class MouseControl : uint8_t { Left, Right, Middle, Back, Forward, Position, Delta, Scroll };

/// The controls of the first finger. Fingers has all of them, with taps and drags.
enum class TouchControl : uint8_t { Press, Position, Delta };

/// The four buttons on the right are named by their places.
enum class GamepadControl : uint8_t {
    South,
    East,
    West,
    North,
    LeftShoulder,
    RightShoulder,
    LeftTrigger,
    RightTrigger,
    LeftStickPress,
    RightStickPress,
    Select,
    Start,
    LeftStick,
    RightStick,
    Dpad,
};

enum class ControlType : uint8_t {
    Button,    // 0 or 1
    Trigger,   // 0 to 1
    Dpad,      // two directions, each -1, 0 or 1
    Stick,     // two directions, no longer than 1
    Position,  // pixels from the lower left corner of the screen
    Motion,    // pixels or notches; 0 again in the next frame
};

/// Any control of any kind of device:
///
///     devices.Press(Key::Escape);
///     devices.Press(GamepadControl::South);
struct Control {
    Control() = default;  // none
    Control(Key key) : kind(DeviceKind::Keyboard), index(uint8_t(key)) {}
    Control(MouseControl control) : kind(DeviceKind::Mouse), index(uint8_t(control)) {}
    Control(TouchControl control) : kind(DeviceKind::Touchscreen), index(uint8_t(control)) {}
    Control(GamepadControl control) : kind(DeviceKind::Gamepad), index(uint8_t(control)) {}
    Control(DeviceKind kind, uint8_t index) : kind(kind), index(index) {}

    ControlType Type() const;
    /// Its name in files: "escape", "leftStick". Empty if there is no such control.
    std::string_view Name() const;

    static std::optional<Control> Find(DeviceKind kind, std::string_view name);
    static constexpr int maxCount = 232;  // per device

    bool operator==(const Control&) const = default;

    DeviceKind kind = DeviceKind::Keyboard;
    uint8_t index = 0;
};

/// "Keyboard", "Gamepad".
std::string_view NameOf(DeviceKind kind);
std::optional<DeviceKind> FindDeviceKind(std::string_view name);

}  // namespace engine
