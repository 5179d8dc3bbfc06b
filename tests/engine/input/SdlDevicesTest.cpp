/*
 * Checks that input events of SDL arrive in Devices, and that motor speeds go the other way, out
 * to a gamepad. Tell hands a made-up event straight to WindowEvents, and the next RunFrames makes
 * it count. A virtual gamepad goes the longer way: the test changes its state in SDL, and Frame
 * empties SDL's queue into WindowEvents before it runs a frame. The last test needs none of this
 * and checks the dead zone of a stick alone.
 */
#include "engine/input/SdlDevices.h"

#include <SDL.h>

#include "engine/EngineTest.h"
#include "engine/basics/Rect.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/WindowEvents.h"
#include "engine/frame/Application.h"
#include "engine/input/DeadZone.h"
#include "engine/input/Devices.h"

namespace engine {
namespace {

// Runs SDL without a real display. The SdlDevices are held by a pointer because they must start
// after the video subsystem and end before it is shut down; as a plain member they would be made
// before the constructor's body runs.
class SdlDevicesTest : public EngineTest {
protected:
    SdlDevicesTest() {
        // SDL reads this hint when video starts, so it has to come first.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        // Without a window, nothing can have the focus.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
        sdlDevices = std::make_unique<SdlDevices>();
        Frame();
    }
    ~SdlDevicesTest() override {
        // A negative index means that no gamepad is plugged in, or that the test has already
        // pulled it out.
        if (joystick >= 0) SDL_JoystickDetachVirtual(joystick);
        sdlDevices.reset();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    }

    // Polling also makes SDL look at its joysticks, so this is what turns a change of the virtual
    // gamepad into events.
    void Frame() {
        SDL_Event event;
        while (SDL_PollEvent(&event))
            events.OnEvent(event);
        RunFrames(1);
    }

    // The event starts as zeros, so whatever the change leaves alone is 0. It passes by SDL's
    // queue, and no frame runs here: several events can be told for the same frame.
    void Tell(Uint32 type, auto change) {
        SDL_Event event{};
        event.type = type;
        change(event);
        events.OnEvent(event);
    }

    /// A virtual gamepad with the buttons and axes of a real one.
    SDL_Joystick* PlugIn() {
        SDL_VirtualJoystickDesc description{};
        description.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
        description.type = SDL_JOYSTICK_TYPE_GAMECONTROLLER;
        description.naxes = SDL_CONTROLLER_AXIS_MAX;
        description.nbuttons = SDL_CONTROLLER_BUTTON_MAX;
        // SDL keeps this pointer as long as the gamepad is attached. The fixture lives longer, as
        // its destructor detaches the gamepad. The callback can't capture anything, since SDL
        // takes a plain function, so the pointer is its only way to the field.
        description.userdata = &rumble;
        description.Rumble = [](void* rumble, Uint16 low, Uint16 high) {
            *static_cast<glm::ivec2*>(rumble) = {low, high};
            return 0;
        };
        joystick = SDL_JoystickAttachVirtualEx(&description);
        Frame();
        // SDL only finds joysticks by their instance if they have been opened. The frame above
        // gives SdlDevices the chance to do so; without it this would be null.
        return SDL_JoystickFromInstanceID(SDL_JoystickGetDeviceInstanceID(joystick));
    }

    WindowEvents& events = world.Part<WindowEvents>();
    Devices& devices = world.Part<Devices>();
    std::unique_ptr<SdlDevices> sdlDevices;
    // The device index that SDL gave the virtual gamepad, or a negative number if there is none.
    int joystick = -1;
    // The last strengths that SDL passed to the gamepad, low frequency first, each from 0 to
    // 65535.
    glm::ivec2 rumble{0};
};

TEST_F(SdlDevicesTest, KeysAreThoseOfTheirNames) {
    EXPECT_TRUE(devices.Has(DeviceKind::Keyboard));
    EXPECT_FALSE(SDL_IsTextInputActive()) << "an input method would keep them for itself";
    const std::pair<SDL_Scancode, const char*> cases[] = {
        {SDL_SCANCODE_A, "a"},
        {SDL_SCANCODE_Z, "z"},
        {SDL_SCANCODE_0, "0"},
        {SDL_SCANCODE_RETURN, "enter"},
        {SDL_SCANCODE_BACKSLASH, "backslash"},
        {SDL_SCANCODE_SEMICOLON, "semicolon"},
        {SDL_SCANCODE_CAPSLOCK, "capsLock"},
        {SDL_SCANCODE_F12, "f12"},
        {SDL_SCANCODE_INSERT, "insert"},
        {SDL_SCANCODE_UP, "up"},
        {SDL_SCANCODE_KP_PERIOD, "keypadPeriod"},
        {SDL_SCANCODE_LCTRL, "leftCtrl"},
        {SDL_SCANCODE_RGUI, "rightMeta"},
    };
    // Only the scancode is set and the key code stays 0, so a key has to be recognized by its
    // place on the keyboard. The keys are not released in between; A is still down after the loop.
    for (auto [code, name] : cases) {
        Tell(SDL_KEYDOWN, [&](SDL_Event& event) { event.key.keysym.scancode = code; });
        RunFrames(1);
        EXPECT_TRUE(devices.IsPressed(*Control::Find(DeviceKind::Keyboard, name))) << name;
    }
    Tell(SDL_KEYUP, [&](SDL_Event& event) { event.key.keysym.scancode = SDL_SCANCODE_A; });
    // A key that is not in the table comes in the same frame, and the release of A must count all
    // the same.
    Tell(SDL_KEYDOWN, [&](SDL_Event& event) { event.key.keysym.scancode = SDL_SCANCODE_AUDIOMUTE; });
    RunFrames(1);
    EXPECT_FALSE(devices.IsPressed(Key::A));
}

// SDL counts from the upper left corner, the mouse in window units and fingers in fractions of the
// window. With a density of 2 the mouse at (100, 50) is at pixel (200, 100) from the top, which is
// 1000 - 100 = 900 from the bottom. The finger is at 0.25 * 2000 = 500 and 1000 - 0.25 * 1000 =
// 750.
TEST_F(SdlDevicesTest, PlacesArePixelsFromTheLowerLeftCorner) {
    world.Part<Screen>().SetPixels({2000, 1000});
    world.Part<Screen>().SetDensity(2);
    Tell(SDL_MOUSEBUTTONDOWN, [](SDL_Event& event) {
        event.button.button = SDL_BUTTON_RIGHT;
        event.button.x = 100;
        event.button.y = 50;
    });
    Tell(SDL_FINGERDOWN, [](SDL_Event& event) {
        // This number doesn't fit into 32 bits, as SDL's finger ids have 64.
        event.tfinger.fingerId = 123456789012;
        event.tfinger.x = 0.25f;
        event.tfinger.y = 0.25f;
    });
    RunFrames(1);
    EXPECT_EQ(devices.MousePosition(), glm::vec2(200, 900));
    EXPECT_TRUE(devices.IsPressed(MouseControl::Right));
    EXPECT_EQ(devices.Find(DeviceKind::Touchscreen)->Value(TouchControl::Position), glm::vec2(500, 750));
}

// Simply turning the y axis over would put the mouse at y = 1000 and the finger at (2000, 0), both
// on the very border. Places have to end up inside the screen and above 0 on both axes.
TEST_F(SdlDevicesTest, WhatLiesAtTheEdgeOfTheScreenCanBeHitThere) {
    world.Part<Screen>().SetPixels({2000, 1000});
    Tell(SDL_MOUSEMOTION, [](SDL_Event&) {});  // the upper left corner
    Tell(SDL_FINGERDOWN, [](SDL_Event& event) { event.tfinger.x = event.tfinger.y = 1; });
    RunFrames(1);
    const Rect screen{{0, 0}, {2000, 1000}};
    for (const glm::vec2 place :
         {devices.MousePosition(), devices.Find(DeviceKind::Touchscreen)->Value(TouchControl::Position)}) {
        EXPECT_TRUE(screen.Contains(place));
        EXPECT_GT(place.x, 0);
        EXPECT_GT(place.y, 0);
    }
}

TEST_F(SdlDevicesTest, ALockedMouseStillMoves) {
    devices.SetCursorLocked(true);
    RunFrames(1);
    // The position in the event must be ignored while the mouse is locked, and only the relative
    // motion counts. Its y changes sign because SDL counts downwards.
    Tell(SDL_MOUSEMOTION, [](SDL_Event& event) {
        event.motion.x = 100;
        event.motion.xrel = 3;
        event.motion.yrel = 4;
    });
    RunFrames(1);
    EXPECT_EQ(devices.MousePosition(), glm::vec2(0, 0));
    EXPECT_EQ(devices.Find(DeviceKind::Mouse)->Value(MouseControl::Delta), glm::vec2(3, -4));
}

TEST_F(SdlDevicesTest, AGamepadIsHeardAndPulledOut) {
    SDL_Joystick* pad = PlugIn();
    ASSERT_TRUE(pad) << SDL_GetError();
    Device* gamepad = devices.CurrentGamepad();
    ASSERT_TRUE(gamepad);
    EXPECT_EQ(gamepad->Layout(), "Gamepad");

    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, 1);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_LEFT, 1);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_UP, 1);
    // This is about 0.06 of the full range, too little to leave the dead zone.
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTX, 2000);
    // The lowest value of an SDL stick axis is up, and up is +1 here.
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_RIGHTY, -32768);
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_TRIGGERLEFT, 32767);
    Frame();
    EXPECT_TRUE(gamepad->IsPressed(GamepadControl::South));
    // Two buttons of the pad make one vector, which isn't shortened to length 1 on the diagonal.
    EXPECT_EQ(gamepad->Value(GamepadControl::Dpad), glm::vec2(-1, 1));
    EXPECT_EQ(gamepad->Value(GamepadControl::LeftStick), glm::vec2(0, 0)) << "it only trembles";
    EXPECT_EQ(gamepad->Value(GamepadControl::RightStick), glm::vec2(0, 1));
    EXPECT_EQ(gamepad->Value(GamepadControl::LeftTrigger), glm::vec2(1, 0));
    EXPECT_EQ(gamepad->Value(GamepadControl::RightTrigger), glm::vec2(0, 0));

    // The index is reset in the same step, or the destructor would detach the gamepad a second
    // time.
    SDL_JoystickDetachVirtual(std::exchange(joystick, -1));
    Frame();
    EXPECT_FALSE(devices.CurrentGamepad());
}

TEST_F(SdlDevicesTest, AGamepadRumblesWhileThePlayerLooks) {
    ASSERT_TRUE(PlugIn());
    devices.CurrentGamepad()->SetMotors(1, 0.5f);
    RunFrames(1);
    // The speeds from 0 to 1 are spread over 16 bits: 0.5 * 65535 = 32767.5, cut off to 32767.
    EXPECT_EQ(rumble, glm::ivec2(65535, 32767));
    // Nobody sets the motors to 0 here; losing the focus alone has to silence them.
    world.Part<Application>().SetFocus(false);
    RunFrames(1);
    EXPECT_EQ(rumble, glm::ivec2(0, 0));
}

TEST_F(SdlDevicesTest, LosingTheFocusReleasesAllKeys) {
    auto& application = world.Part<Application>();
    devices.Press(Key::W);
    RunFrames(1);
    application.SetFocus(false);
    RunFrames(1);
    EXPECT_FALSE(devices.IsPressed(Key::W));
    // The key must be pressed anew after the focus is back, and then counts again. A pause
    // releases it just as the lost focus did.
    application.SetFocus(true);
    devices.Press(Key::W);
    RunFrames(1);
    EXPECT_TRUE(devices.IsPressed(Key::W));
    application.SetPaused(true);
    RunFrames(1);
    EXPECT_FALSE(devices.IsPressed(Key::W));
}

TEST(DeadZoneTest, CutsOffBothEndsOfTheRange) {
    EXPECT_EQ(WithoutDeadZone({0.1f, -0.05f}), glm::vec2(0, 0));
    EXPECT_EQ(WithoutDeadZone({0, -0.95f}), glm::vec2(0, -1));
    // The direction (0.6, 0.8) has length 1, so the stick is pushed by 0.525. The result has
    // length 0.5 and the same direction. So the dead zone goes by the length of the vector rather
    // than by each axis, and what remains is stretched to the full range.
    glm::vec2 half = WithoutDeadZone({0.525f * 0.6f, 0.525f * 0.8f});
    EXPECT_NEAR(half.x, 0.3f, 1e-6f);
    EXPECT_NEAR(half.y, 0.4f, 1e-6f);
}

}  // namespace
}  // namespace engine
