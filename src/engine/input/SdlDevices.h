#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "engine/references/Tracked.h"

union SDL_Event;

namespace engine {

class Devices;

/// Tells Devices what the window's devices do, and makes gamepads rumble. The window has one and hands it
/// each event that it doesn't want itself.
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
    std::map<int64_t, int> fingers;  // SDL's numbers, and ours
    int gamepadCount = 0;            // that were ever connected
    bool isCursorLocked = false;
};

}  // namespace engine
