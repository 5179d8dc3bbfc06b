#pragma once

#include <atomic>
#include <cstdint>

union SDL_Event;

namespace engine {

class Mixdown;

/// The player's loudspeakers or headphones.
class AudioDevice {
public:
    explicit AudioDevice(Mixdown& mixdown) : mixdown(mixdown) {}
    ~AudioDevice();

    /// False, and a warning, if there is no device. The game goes on and waits for one to be plugged in.
    bool Open();
    /// Closes a device that was pulled out, and opens the next one.
    void Update();
    bool IsOpen() const { return number != 0; }

private:
    static int HandleSdlEvent(void* self, SDL_Event* event);
    static void Fill(void* self, uint8_t* out, int size);
    bool TryToOpen();
    void FadeOut();
    void Close();

    Mixdown& mixdown;
    uint32_t number = 0;
    bool isWanted = false;
    bool wasLost = false;  // and no other has been found yet
    int framesUntilTry = 0;
    std::atomic<bool> hasNewDevice = false;
    std::atomic<bool> isEnding = false;
    std::atomic<bool> hasFaded = false;
};

}  // namespace engine
