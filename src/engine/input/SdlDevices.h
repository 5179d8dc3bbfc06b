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
    struct Gamepad;

    void Take(const SDL_Event& event);
    void ReadKeyboardLayout();
    void TakeKey(const SDL_Event& event);
    void TakeMouse(const SDL_Event& event);
    void TakeFinger(const SDL_Event& event);
    void TakeGamepad(const SDL_Event& event);
    void AddGamepad(int index);
    void TakeAxis(Gamepad& gamepad, int axis, float value);
    void TakeButton(Gamepad& gamepad, int button, bool isDown);
    Gamepad* FindGamepad(int instance) const;
    void PassBack();
    void FocusChanged(bool hasFocus);
    void PausedChanged(bool isPaused);
    void ReleaseAll();

    Devices& devices;
    std::vector<std::unique_ptr<Gamepad>> gamepads;
    std::map<int64_t, int> fingers;  // by SDL's own numbers
    int gamepadCount = 0;            // ever connected
    bool isCursorLocked = false;
};

}  // namespace engine
