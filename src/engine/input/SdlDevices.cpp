/*
 * Translates SDL's events into the engine's controls and hands them to Devices. The constructor
 * connects keyboard, mouse and touchscreen and subscribes to the window; from then on Handle sends
 * each event to the method for its kind of device, which converts places to pixels with y pointing
 * up. Gamepads and fingers are looked up by SDL's numbers and passed on under small numbers of our
 * own. Before each drawing it goes the other way: the strength of the motors and the cursor lock
 * are read from Devices and given to SDL.
 */
#include "engine/input/SdlDevices.h"

#include <SDL.h>

#include <algorithm>
#include <glm/common.hpp>

#include "engine/drawing/Screen.h"
#include "engine/drawing/WindowEvents.h"
#include "engine/frame/Application.h"
#include "engine/input/DeadZone.h"
#include "engine/input/Devices.h"
#include "engine/input/PrintedKeys.h"
#include "engine/log/Log.h"

namespace engine {

// Owns an open controller and closes it when it leaves the list. SDL reports one axis or one
// button at a time, so the rest of each stick and of the dpad is remembered here, to be reported
// as a whole.
struct SdlDevices::Gamepad {
    ~Gamepad() { SDL_GameControllerClose(controller); }

    SDL_GameController* controller;
    int number;
    glm::vec2 sticks[2] = {};  // raw values, without dead zones
    bool dpad[4] = {};         // up, down, left, right
    // What the last UpdateRumble found, so that the motors are told once more when they should
    // stop.
    bool isRumbling = false;
};

SdlDevices::SdlDevices() : devices(World::Current().Part<Devices>()) {
    // Otherwise SDL would make mouse events from touches and touches from the mouse, and one tap
    // could arrive twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "0");  // our buttons are named by their places
    // Without this subsystem the other devices still work, so a failure is only logged.
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        LogWarning("There will be no gamepads: {0}", SDL_GetError());
    SDL_StopTextInput();  // an input method, as Japanese players have it, would keep the keys for itself
    devices.Connect(DeviceKind::Keyboard);
    // Later changes of the layout arrive as SDL_KEYMAPCHANGED.
    ReadKeyboardLayout();
    devices.Connect(DeviceKind::Mouse);
    if (SDL_GetNumTouchDevices() > 0) devices.Connect(DeviceKind::Touchscreen);
    World& world = World::Current();
    world.OnBeforeDraw.Subscribe(this, &SdlDevices::UpdateRumble);
    world.Part<WindowEvents>().OnEvent.Subscribe(this, &SdlDevices::Handle);
    world.Part<Application>().OnFocusChanged.Subscribe(this, &SdlDevices::FocusChanged);
    world.Part<Application>().OnPausedChanged.Subscribe(this, &SdlDevices::PausedChanged);
}

SdlDevices::~SdlDevices() {
    // The controllers have to be closed while their subsystem is still running. Left to the
    // members' own destruction, that would happen only after SDL_QuitSubSystem.
    gamepads.clear();
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void SdlDevices::Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP: HandleKey(event); break;
        case SDL_KEYMAPCHANGED: ReadKeyboardLayout(); break;
        case SDL_MOUSEMOTION:
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
        case SDL_MOUSEWHEEL: HandleMouse(event); break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: HandleFinger(event); break;
        // Here `which` is a device index, while in the other gamepad events it is an instance id.
        // So this one can't go through HandleGamepad, which searches by instance.
        case SDL_CONTROLLERDEVICEADDED: AddGamepad(event.cdevice.which); break;
        case SDL_CONTROLLERDEVICEREMOVED:
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
        case SDL_CONTROLLERAXISMOTION: HandleGamepad(event); break;
        default: break;
    }
}

void SdlDevices::ReadKeyboardLayout() {
    PrintedKeys::Names printed;
    // A Key has the same number as its SDL scancode, so the loop can cast between them. The range
    // also holds keys that print no character; NameOf returns nothing for those.
    for (uint8_t key = uint8_t(Key::A); key <= uint8_t(Key::Slash); ++key) {
        std::string name = PrintedKeys::NameOf(Key(key), SDL_GetKeyFromScancode(SDL_Scancode(key)));
        if (!name.empty()) printed[Key(key)] = std::move(name);
    }
    // Replaces all names at once, so none of the former layout is left over.
    World::Current().Part<PrintedKeys>().Set(std::move(printed));
}

void SdlDevices::HandleKey(const SDL_Event& event) {
    // Both use the USB codes.
    SDL_Scancode code = event.key.keysym.scancode;
    // A key that is held sends repeats, which are no new presses. The limit is checked before the
    // code is narrowed to uint8_t.
    if (event.key.repeat || code >= Control::maxCount) return;
    Control key(DeviceKind::Keyboard, uint8_t(code));
    if (key.Name().empty()) return;
    devices.Set(key, {event.type == SDL_KEYDOWN, 0});
}

/// Nothing can be hit on the border itself, so the mouse or a finger there touches the outermost pixels.
static glm::vec2 OffTheBorder(glm::vec2 place) {
    // Pixel n reaches from n to n + 1, with its middle at n + 0.5. On a screen 1280 pixels wide, 0
    // becomes 0.5 and 1280 becomes 1279.5.
    static constexpr float half = 0.5f;
    const glm::vec2 pixels = World::Current().Part<Screen>().Pixels();
    return glm::max(glm::min(place, pixels - half), half);
}

/// Windows count in points from their upper left corner.
static glm::vec2 ToScreen(float x, float y) {
    const auto& screen = World::Current().Part<Screen>();
    // With a density of 2 and 1440 pixels of height, the point (640, 100) becomes (1280, 1240):
    // 1440 - 100 * 2, as our y counts from below.
    return OffTheBorder({x * screen.Density(), screen.Pixels().y - y * screen.Density()});
}

void SdlDevices::HandleMouse(const SDL_Event& event) {
    if (event.type == SDL_MOUSEWHEEL) {
        devices.Scroll({event.wheel.preciseX, event.wheel.preciseY});
    } else if (event.type == SDL_MOUSEMOTION) {
        float density = World::Current().Part<Screen>().Density();
        // A locked cursor stays where it is, so only the movement counts. It is scaled like a
        // place, and y is negated because SDL counts downwards: (3, 5) at a density of 2 gives (6,
        // -10).
        if (isCursorLocked)
            devices.Set(MouseControl::Delta, glm::vec2(event.motion.xrel, -event.motion.yrel) * density);
        else
            devices.MoveMouse(ToScreen(event.motion.x, event.motion.y));
    } else {
        // In the order of SDL's button numbers, which start with SDL_BUTTON_LEFT, as the index is
        // the distance from it.
        static constexpr MouseControl buttons[] = {MouseControl::Left, MouseControl::Middle,
                                                   MouseControl::Right, MouseControl::Back,
                                                   MouseControl::Forward};
        int button = event.button.button - SDL_BUTTON_LEFT;
        // Mice can have more buttons than the table.
        if (button < 0 || button >= int(std::size(buttons))) return;
        // The place is set before the button, so that a press finds the mouse where it was clicked
        // even if no motion was reported before.
        if (!isCursorLocked) devices.MoveMouse(ToScreen(event.button.x, event.button.y));
        devices.Set(buttons[button], {event.type == SDL_MOUSEBUTTONDOWN, 0});
    }
}

void SdlDevices::HandleFinger(const SDL_Event& event) {
    SDL_TouchDeviceType type = SDL_GetTouchDeviceType(event.tfinger.touchId);
    if (type == SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE || type == SDL_TOUCH_DEVICE_INDIRECT_RELATIVE)
        return;  // a touchpad, which moves the mouse
    glm::vec2 pixels = World::Current().Part<Screen>().Pixels();
    // SDL gives fingers as parts of the window from 0 to 1, with y from above. A y of 0.25 on 720
    // pixels becomes 720 * (1 - 0.25) = 540.
    glm::vec2 place = OffTheBorder(pixels * glm::vec2(event.tfinger.x, 1 - event.tfinger.y));
    auto known = fingers.find(event.tfinger.fingerId);
    // Only a finger that isn't known yet can go down, and only a known one can move or go up. So
    // after ReleaseAll, a finger still on the glass is ignored until it touches again.
    if (event.type == SDL_FINGERDOWN && known == fingers.end()) {
        int number = 0;
        // Takes the lowest free number. If fingers 0 and 1 are down and 0 is lifted, the next one
        // becomes 0 while the other stays 1.
        while (std::ranges::any_of(fingers, [&](const auto& one) { return one.second == number; }))
            ++number;
        fingers[event.tfinger.fingerId] = number;
        devices.FingerDown(number, place);
    } else if (event.type == SDL_FINGERMOTION && known != fingers.end()) {
        devices.FingerMoved(known->second, place);
    } else if (event.type == SDL_FINGERUP && known != fingers.end()) {
        devices.FingerUp(known->second, place);
        fingers.erase(known);
    }
}

static const char* LayoutOf(SDL_GameController* controller) {
    switch (SDL_GameControllerGetType(controller)) {
        case SDL_CONTROLLER_TYPE_XBOX360:
        case SDL_CONTROLLER_TYPE_XBOXONE: return "XboxGamepad";
        case SDL_CONTROLLER_TYPE_PS3:
        case SDL_CONTROLLER_TYPE_PS4:
        case SDL_CONTROLLER_TYPE_PS5: return "PlayStationGamepad";
        case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_PRO:
        case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_LEFT:
        case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_RIGHT:
        case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_PAIR: return "SwitchGamepad";
        default: return "Gamepad";
    }
}

void SdlDevices::AddGamepad(int index) {
    SDL_GameController* controller = SDL_GameControllerOpen(index);
    if (!controller) return LogWarning("A gamepad can't be used: {0}", SDL_GetError());
    // Opening a controller that is already open returns the same one and counts one more user, so
    // closing it here only takes that back.
    if (FindGamepad(SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(controller))))
        return SDL_GameControllerClose(controller);  // already known
    // Numbers start at 1 and aren't used again: a gamepad that is unplugged and plugged in gets a
    // new one.
    auto gamepad = std::make_unique<Gamepad>(controller, ++gamepadCount);
    devices.Connect(DeviceKind::Gamepad, gamepad->number, LayoutOf(controller));
    gamepads.push_back(std::move(gamepad));
}

// Returns null for gamepads that aren't in the list, such as those that couldn't be opened;
// HandleGamepad then drops their events. The pointer is valid until the gamepad is erased.
SdlDevices::Gamepad* SdlDevices::FindGamepad(int instance) const {
    for (const auto& gamepad : gamepads)
        if (SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(gamepad->controller)) == instance)
            return gamepad.get();
    return nullptr;
}

void SdlDevices::HandleGamepad(const SDL_Event& event) {
    // All of these begin with the same fields.
    Gamepad* gamepad = FindGamepad(event.cdevice.which);
    if (!gamepad) return;
    if (event.type == SDL_CONTROLLERDEVICEREMOVED) {
        // Disconnected first, since erasing the gamepad destroys it along with its number and
        // closes the controller.
        devices.Disconnect(DeviceKind::Gamepad, gamepad->number);
        std::erase_if(gamepads, [&](const auto& one) { return one.get() == gamepad; });
    } else if (event.type == SDL_CONTROLLERAXISMOTION) {
        // Axes go from -32768 to 32767, so the lowest value would come out just below -1.
        HandleAxis(*gamepad, event.caxis.axis, std::max(-1.0f, event.caxis.value / 32767.0f));
    } else {
        HandleButton(*gamepad, event.cbutton.button, event.type == SDL_CONTROLLERBUTTONDOWN);
    }
}

void SdlDevices::HandleAxis(Gamepad& gamepad, int axis, float value) {
    // A trigger has a single axis, which is passed on as x with a y of 0.
    if (axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT || axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT) {
        bool isLeft = axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT;
        devices.Set(isLeft ? GamepadControl::LeftTrigger : GamepadControl::RightTrigger,
                    WithoutDeadZone({std::max(0.0f, value), 0}), gamepad.number);
        return;
    }
    bool isLeft = axis == SDL_CONTROLLER_AXIS_LEFTX || axis == SDL_CONTROLLER_AXIS_LEFTY;
    bool isX = axis == SDL_CONTROLLER_AXIS_LEFTX || axis == SDL_CONTROLLER_AXIS_RIGHTX;
    // An event brings only one axis, so the other is taken from the last one. If x was 0.6 and SDL
    // now reports 0.8 for y, the stick is at (0.6, -0.8), as SDL's y points down. The dead zone is
    // applied to the pair and its result isn't stored, or it would be applied again with the next
    // event.
    glm::vec2& stick = gamepad.sticks[isLeft ? 0 : 1];
    (isX ? stick.x : stick.y) = isX ? value : -value;
    devices.Set(isLeft ? GamepadControl::LeftStick : GamepadControl::RightStick, WithoutDeadZone(stick),
                gamepad.number);
}

void SdlDevices::HandleButton(Gamepad& gamepad, int button, bool isDown) {
    static constexpr std::pair<int, GamepadControl> buttons[] = {
        {SDL_CONTROLLER_BUTTON_A, GamepadControl::South},
        {SDL_CONTROLLER_BUTTON_B, GamepadControl::East},
        {SDL_CONTROLLER_BUTTON_X, GamepadControl::West},
        {SDL_CONTROLLER_BUTTON_Y, GamepadControl::North},
        {SDL_CONTROLLER_BUTTON_BACK, GamepadControl::Select},
        {SDL_CONTROLLER_BUTTON_START, GamepadControl::Start},
        {SDL_CONTROLLER_BUTTON_LEFTSTICK, GamepadControl::LeftStickPress},
        {SDL_CONTROLLER_BUTTON_RIGHTSTICK, GamepadControl::RightStickPress},
        {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, GamepadControl::LeftShoulder},
        {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, GamepadControl::RightShoulder},
    };
    for (auto [theirs, ours] : buttons)
        if (theirs == button) return devices.Set(ours, {isDown, 0}, gamepad.number);

    // Other buttons that aren't in the table are ignored.
    if (button < SDL_CONTROLLER_BUTTON_DPAD_UP || button > SDL_CONTROLLER_BUTTON_DPAD_RIGHT) return;
    auto& [up, down, left, right] = gamepad.dpad;
    // SDL numbers these four in a row as up, down, left, right, which has to be the order of the
    // array too.
    gamepad.dpad[button - SDL_CONTROLLER_BUTTON_DPAD_UP] = isDown;
    // Each difference is -1, 0 or 1, and opposite directions cancel each other. Up and right
    // together give (1, 1). The names refer to the array, so they include the change just made.
    devices.Set(GamepadControl::Dpad, {right - left, up - down}, gamepad.number);
}

/// Applies what the game wants from the devices: rumbling, and a locked cursor.
void SdlDevices::UpdateRumble() {
    if (World::Current().IsRehearsal()) return;
    bool hasFocus = World::Current().Part<Application>().HasFocus();
    for (const auto& gamepad : gamepads) {
        Device* device = devices.Find(DeviceKind::Gamepad, gamepad->number);
        // Without the focus the motors count as 0, which also stops a rumble that has begun.
        glm::vec2 motors = device && hasFocus ? device->Motors() : glm::vec2(0);
        bool isRumbling = motors != glm::vec2(0);
        // Repeated each frame and only for a moment, so that a game that hangs doesn't rumble on.
        constexpr int milliseconds = 300;
        // Motors at rest get one call with zeros and then no more. A strength of 1 stands for
        // 65535, so 0.5 becomes 32767.
        if (isRumbling || gamepad->isRumbling)
            SDL_GameControllerRumble(gamepad->controller, uint16_t(motors.x * 65535),
                                     uint16_t(motors.y * 65535), milliseconds);
        gamepad->isRumbling = isRumbling;
    }
    if (isCursorLocked == devices.IsCursorLocked()) return;
    // Changed only here, together with SDL's mode, so that HandleMouse reads the events in the way
    // SDL sends them.
    isCursorLocked = devices.IsCursorLocked();
    SDL_SetRelativeMouseMode(isCursorLocked ? SDL_TRUE : SDL_FALSE);
}

// While another window has the focus, the game doesn't hear what is released.

void SdlDevices::FocusChanged(bool hasFocus) {
    if (!hasFocus) ReleaseAll();
}

void SdlDevices::PausedChanged(bool isPaused) {
    if (isPaused) ReleaseAll();
}

void SdlDevices::ReleaseAll() {
    // SDL's numbers are forgotten together with the touches, so the next finger starts again from
    // 0.
    fingers.clear();
    devices.ReleaseAll();
}

}  // namespace engine
