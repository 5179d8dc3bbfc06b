/*
 * Connects the window's events with the Devices of the World that is current when it is made. It
 * works through subscriptions alone, so owning it is enough.
 */
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "engine/references/Tracked.h"

union SDL_Event;

namespace engine {

class Devices;

/// Passes the window's input events on to Devices, and makes gamepads rumble.
class SdlDevices : public Tracked {
public:
    SdlDevices();
    ~SdlDevices() override;

private:
    // Defined in the source file, which keeps SDL out of this header. The destructor has to be
    // there too, as it needs the whole type.
    struct Gamepad;

    void Handle(const SDL_Event& event);
    void ReadKeyboardLayout();
    void HandleKey(const SDL_Event& event);
    void HandleMouse(const SDL_Event& event);
    void HandleFinger(const SDL_Event& event);
    void HandleGamepad(const SDL_Event& event);
    void AddGamepad(int index);
    void HandleAxis(Gamepad& gamepad, int axis, float value);
    void HandleButton(Gamepad& gamepad, int button, bool isDown);
    Gamepad* FindGamepad(int instance) const;
    void UpdateRumble();
    void FocusChanged(bool hasFocus);
    void PausedChanged(bool isPaused);
    void ReleaseAll();

    Devices& devices;
    std::vector<std::unique_ptr<Gamepad>> gamepads;
    std::map<int64_t, int> fingers;  // by SDL's own numbers
    int gamepadCount = 0;            // ever connected
    // What SDL was last told; Devices knows what the game wants.
    bool isCursorLocked = false;
};

}  // namespace engine
