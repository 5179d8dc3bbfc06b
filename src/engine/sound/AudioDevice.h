#pragma once

#include <atomic>
#include <cstdint>

union SDL_Event;

namespace engine {

class Mixdown;

/// The loudspeakers or headphones that the player uses.
class AudioDevice {
public:
    explicit AudioDevice(Mixdown& mixdown) : mixdown(mixdown) {}
    ~AudioDevice();

    /// False, and a warning, if there is none. The game goes on and listens for one to come.
    bool Open();
    /// Lets go of one that was pulled out, and opens the next.
    void Update();
    bool IsOpen() const { return number != 0; }

private:
    static int HearEvent(void* self, SDL_Event* event);
    static void Fill(void* mixdown, uint8_t* out, int size);
    bool TryToOpen();
    void Close();

    Mixdown& mixdown;
    uint32_t number = 0;
    bool isWanted = false;
    bool wasLost = false;  // and there is no other yet
    int framesUntilTry = 0;
    std::atomic<bool> hasNewDevice = false;
};

}  // namespace engine
