/*
 * Turns device events into the words of a tape and back. WriteDeviceEvent and ReadDeviceEvent are
 * counterparts: a change to the words of one has to be made in the other, or recorded tapes can't
 * be played. Reading picks a helper by the first word, and each helper returns nullopt if the
 * words don't fit, which the tape's reader reports as a mistake.
 */
#include "engine/input/TapeText.h"

#include <fmt/format.h>

#include "engine/basics/ReadNumber.h"

namespace engine {
namespace {

using Type = DeviceEvent::Type;

// In the order of FingerDown, FingerMoved and FingerUp, since both directions count from
// FingerDown.
constexpr std::string_view fingerWords[] = {"down", "moved", "up"};

/// "Keyboard", "Gamepad2".
std::string DeviceName(const DeviceEvent& event) {
    std::string_view kind = NameOf(event.control.kind);
    return event.number == 1 ? std::string(kind) : fmt::format("{}{}", kind, event.number);
}

struct DeviceWord {
    DeviceKind kind;
    int number;
};

std::optional<DeviceWord> ReadDevice(std::string_view word) {
    // For "Gamepad2" `end` is 7, which gives "Gamepad" and 2. "Gamepad" has no digits to cut off
    // and means number 1, as DeviceName writes it. If there are only digits, find_last_not_of
    // returns npos, `end` wraps to 0 and the kind is empty.
    size_t end = word.find_last_not_of("0123456789") + 1;
    std::optional<DeviceKind> kind = FindDeviceKind(word.substr(0, end));
    std::optional<int> number = end == word.size() ? 1 : ReadNumber<int>(word.substr(end));
    if (!kind || !number) return std::nullopt;
    return DeviceWord{*kind, *number};
}

// The caller has to make sure that there are two words from `at` on.
std::optional<glm::vec2> ReadPair(const Words& words, size_t at) {
    std::optional<float> x = ReadNumber<float>(words[at]);
    std::optional<float> y = ReadNumber<float>(words[at + 1]);
    if (!x || !y) return std::nullopt;
    return glm::vec2(*x, *y);
}

std::optional<DeviceEvent> ReadConnection(const Words& words) {
    std::optional<DeviceWord> device = ReadDevice(words[1]);
    bool isConnected = words[0] == "connect";
    // Only "connect" can have a layout, and it may be missing.
    if (!device || words.size() > (isConnected ? 3 : 2)) return std::nullopt;
    std::string layout(words.size() > 2 ? words[2] : "");
    return DeviceEvent{isConnected ? Type::Connected : Type::Disconnected,
                       Control(device->kind, 0),
                       device->number,
                       {},
                       layout};
}

std::optional<DeviceEvent> ReadFinger(const Words& words) {
    if (words.size() != 5) return std::nullopt;
    std::optional<int> finger = ReadNumber<int>(words[1]);
    std::optional<glm::vec2> place = ReadPair(words, 3);
    if (!finger || *finger < 0 || !place) return std::nullopt;
    // "moved" is at 1, and FingerDown + 1 is FingerMoved.
    for (int i = 0; i < 3; ++i)
        if (words[2] == fingerWords[i])
            return DeviceEvent{Type(int(Type::FingerDown) + i), TouchControl::Position, *finger, *place};
    return std::nullopt;
}

std::optional<DeviceEvent> ReadChange(const Words& words) {
    size_t slash = words[1].find('/');
    if (slash == words[1].npos) return std::nullopt;
    std::optional<DeviceWord> device = ReadDevice(words[1].substr(0, slash));
    if (!device) return std::nullopt;
    std::optional<Control> control = Control::Find(device->kind, words[1].substr(slash + 1));
    if (!control) return std::nullopt;

    // Stays empty if the first word is unknown or the number of words is wrong, so both are
    // refused by one check.
    std::optional<glm::vec2> value;
    if (words[0] == "set" && words.size() == 4) value = ReadPair(words, 2);
    if (words[0] == "press" && words.size() == 2) value = glm::vec2(1, 0);
    if (words[0] == "release" && words.size() == 2) value = glm::vec2(0);
    if (!value) return std::nullopt;
    return DeviceEvent{Type::Changed, *control, device->number, *value};
}

}  // namespace

std::string WriteDeviceEvent(const DeviceEvent& event) {
    const auto& [x, y] = std::pair(event.value.x, event.value.y);
    std::string device = DeviceName(event);
    switch (event.type) {
        case Type::Connected: return fmt::format("connect {} {}", device, event.layout);
        case Type::Disconnected: return "disconnect " + device;
        case Type::AllReleased: return "release all";
        case Type::FingerDown:
        case Type::FingerMoved:
        case Type::FingerUp: {
            std::string_view word = fingerWords[int(event.type) - int(Type::FingerDown)];
            return fmt::format("finger {} {} {} {}", event.number, word, x, y);
        }
        case Type::Changed: break;
    }
    // A button keeps only whether it is down: it is read back as 1 or 0.
    if (event.control.Type() == ControlType::Button)
        return fmt::format("{} {}/{}", x > 0 ? "press" : "release", device, event.control.Name());
    return fmt::format("set {}/{} {} {}", device, event.control.Name(), x, y);
}

std::optional<DeviceEvent> ReadDeviceEvent(const Words& words) {
    if (words.size() < 2) return std::nullopt;
    // Has to come before ReadChange, which would look for a slash in "all" and refuse it.
    if (words[0] == "release" && words[1] == "all") return DeviceEvent{Type::AllReleased};
    if (words[0] == "connect" || words[0] == "disconnect") return ReadConnection(words);
    if (words[0] == "finger") return ReadFinger(words);
    return ReadChange(words);
}

}  // namespace engine
