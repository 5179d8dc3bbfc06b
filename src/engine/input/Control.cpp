/*
 * Holds the tables that tie each control's number to its name in files and its type. Control's
 * methods search the table of their device kind, by number for Type and Name and by name for Find.
 * The tables are constant, so the names and pointers handed out stay valid. A new control needs an
 * entry here, or it has no name and counts as a button.
 */
#include "engine/input/Control.h"

#include <span>

namespace engine {
namespace {

// One row of a table. Rows are found by their index field and not by their place, so gaps in the
// numbers do no harm: Key::A is 4 but stands first.
struct ControlInfo {
    uint8_t index;
    std::string_view name;
    ControlType type = ControlType::Button;

    // A template, so that the enums of all four device kinds fit. Their values are kept as
    // uint8_t, the same form that Control stores.
    template <class Enum>
    constexpr ControlInfo(Enum control, std::string_view name, ControlType type = ControlType::Button)
        : index(uint8_t(control)), name(name), type(type) {}
};

using enum Key;
// clang-format off
constexpr ControlInfo keyboard[] = {
    {A, "a"}, {B, "b"}, {C, "c"}, {D, "d"}, {E, "e"}, {F, "f"}, {G, "g"}, {H, "h"}, {I, "i"}, {J, "j"},
    {K, "k"}, {L, "l"}, {M, "m"}, {N, "n"}, {O, "o"}, {P, "p"}, {Q, "q"}, {R, "r"}, {S, "s"}, {T, "t"},
    {U, "u"}, {V, "v"}, {W, "w"}, {X, "x"}, {Y, "y"}, {Z, "z"}, {Digit1, "1"}, {Digit2, "2"}, {Digit3, "3"},
    {Digit4, "4"}, {Digit5, "5"}, {Digit6, "6"}, {Digit7, "7"}, {Digit8, "8"}, {Digit9, "9"}, {Digit0, "0"},
    {Enter, "enter"}, {Escape, "escape"}, {Backspace, "backspace"}, {Tab, "tab"}, {Space, "space"},
    {Minus, "minus"}, {Equals, "equals"}, {LeftBracket, "leftBracket"}, {RightBracket, "rightBracket"},
    {Backslash, "backslash"}, {Semicolon, "semicolon"}, {Apostrophe, "apostrophe"},
    {Backquote, "backquote"}, {Comma, "comma"}, {Period, "period"}, {Slash, "slash"},
    {CapsLock, "capsLock"}, {F1, "f1"}, {F2, "f2"}, {F3, "f3"}, {F4, "f4"}, {F5, "f5"}, {F6, "f6"},
    {F7, "f7"}, {F8, "f8"}, {F9, "f9"}, {F10, "f10"}, {F11, "f11"}, {F12, "f12"},
    {PrintScreen, "printScreen"}, {ScrollLock, "scrollLock"}, {Pause, "pause"}, {Insert, "insert"},
    {Home, "home"}, {PageUp, "pageUp"}, {Delete, "delete"}, {End, "end"}, {PageDown, "pageDown"},
    {Right, "right"}, {Left, "left"}, {Down, "down"}, {Up, "up"}, {NumLock, "numLock"},
    {KeypadDivide, "keypadDivide"}, {KeypadMultiply, "keypadMultiply"}, {KeypadMinus, "keypadMinus"},
    {KeypadPlus, "keypadPlus"}, {KeypadEnter, "keypadEnter"}, {Keypad1, "keypad1"}, {Keypad2, "keypad2"},
    {Keypad3, "keypad3"}, {Keypad4, "keypad4"}, {Keypad5, "keypad5"}, {Keypad6, "keypad6"},
    {Keypad7, "keypad7"}, {Keypad8, "keypad8"}, {Keypad9, "keypad9"}, {Keypad0, "keypad0"},
    {KeypadPeriod, "keypadPeriod"}, {LeftCtrl, "leftCtrl"}, {LeftShift, "leftShift"}, {LeftAlt, "leftAlt"},
    {LeftMeta, "leftMeta"}, {RightCtrl, "rightCtrl"}, {RightShift, "rightShift"}, {RightAlt, "rightAlt"},
    {RightMeta, "rightMeta"},
};
// clang-format on

constexpr ControlInfo mouse[] = {
    {MouseControl::Left, "left"},
    {MouseControl::Right, "right"},
    {MouseControl::Middle, "middle"},
    {MouseControl::Back, "back"},
    {MouseControl::Forward, "forward"},
    {MouseControl::Position, "position", ControlType::Position},
    {MouseControl::Delta, "delta", ControlType::Motion},
    {MouseControl::Scroll, "scroll", ControlType::Motion},
};

// Names need to be unique only within one table: "position" and "delta" are also controls of the
// mouse.
constexpr ControlInfo touchscreen[] = {
    {TouchControl::Press, "press"},
    {TouchControl::Position, "position", ControlType::Position},
    {TouchControl::Delta, "delta", ControlType::Motion},
};

// The types decide how a path may go on: "leftStick/up" can be parsed, "leftTrigger/up" can't.
// They also matter to Binding::Read, which limits the length of a dpad's diagonal.
constexpr ControlInfo gamepad[] = {
    {GamepadControl::South, "south"},
    {GamepadControl::East, "east"},
    {GamepadControl::West, "west"},
    {GamepadControl::North, "north"},
    {GamepadControl::LeftShoulder, "leftShoulder"},
    {GamepadControl::RightShoulder, "rightShoulder"},
    {GamepadControl::LeftTrigger, "leftTrigger", ControlType::Trigger},
    {GamepadControl::RightTrigger, "rightTrigger", ControlType::Trigger},
    {GamepadControl::LeftStickPress, "leftStickPress"},
    {GamepadControl::RightStickPress, "rightStickPress"},
    {GamepadControl::Select, "select"},
    {GamepadControl::Start, "start"},
    {GamepadControl::LeftStick, "leftStick", ControlType::Stick},
    {GamepadControl::RightStick, "rightStick", ControlType::Stick},
    {GamepadControl::Dpad, "dpad", ControlType::Dpad},
};

// Must stay in the order of DeviceKind, because the kind is used as the index: Gamepad is 3 and
// has to be the fourth entry.
constexpr struct {
    std::string_view name;
    std::span<const ControlInfo> controls;
} kinds[] = {{"Keyboard", keyboard}, {"Mouse", mouse}, {"Touchscreen", touchscreen}, {"Gamepad", gamepad}};

// Null if the number has no row. That includes a default Control, which is keyboard number 0,
// while the keys start at 4.
const ControlInfo* InfoOf(const Control& control) {
    for (const ControlInfo& info : kinds[int(control.kind)].controls)
        if (info.index == control.index) return &info;
    return nullptr;
}

}  // namespace

// An unknown control counts as a button, so ControlPath::Parse would allow no parts for it.
ControlType Control::Type() const {
    const ControlInfo* info = InfoOf(*this);
    return info ? info->type : ControlType::Button;
}

std::string_view Control::Name() const {
    const ControlInfo* info = InfoOf(*this);
    return info ? info->name : "";
}

// The name must match exactly, including its case: "leftStick" is found, "LeftStick" is not. The
// kind is needed because "left" is an arrow key on the keyboard and a button on the mouse.
std::optional<Control> Control::Find(DeviceKind kind, std::string_view name) {
    for (const ControlInfo& info : kinds[int(kind)].controls)
        if (info.name == name) return Control(kind, info.index);
    return std::nullopt;
}

std::string_view NameOf(DeviceKind kind) {
    return kinds[int(kind)].name;
}

// The reverse of NameOf: the place in the table becomes the kind, so "Mouse" at place 1 gives
// DeviceKind::Mouse.
std::optional<DeviceKind> FindDeviceKind(std::string_view name) {
    for (size_t i = 0; i < std::size(kinds); ++i)
        if (kinds[i].name == name) return DeviceKind(i);
    return std::nullopt;
}

}  // namespace engine
