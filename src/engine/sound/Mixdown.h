#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "engine/sound/Voice.h"

namespace engine {

/// Mixes all voices. Render runs on the audio thread, which never waits and never allocates. Each voice holds
/// its orders and its progress, under a lock that both sides take only to copy them. If it is taken, the
/// audio thread goes on with what it knows and tries again in the next block.
class Mixdown {
public:
    using Voices = std::vector<std::shared_ptr<Voice>>;

    struct Orders {
        bool isClockPaused = false;  // paused: all sounds stay where they are
        bool isMuted = false;        // silent, while the sounds go on
    };

    // For the game's thread:

    /// Gives each voice its orders. All new voices start at the same sample.
    void Send(const std::vector<std::pair<Voice*, Playback::Orders>>& voices, const Orders& orders);
    /// Updates the progress of the voices, removes those that are done, and returns the clock in samples.
    int64_t Receive(Voices& voices);
    /// Lets time pass unheard. Does nothing while a device is rendering, unless its thread is gone
    /// (`isAlone`).
    void Skip(int count, bool isAlone);
    /// The lock under which both sides exchange orders and progress.
    std::mutex& Exchange() { return exchange; }

    // For the device, or whatever takes its place:

    /// Left and right alternate.
    void Render(float* out, int count);

private:
    void TakeOrders();
    void ReportProgress();
    bool IsHeard() const { return !orders.isClockPaused && !orders.isMuted; }
    int RenderBlock(float* out, int count);
    void Advance(int count, float* const* sides);
    void StandStill();

    static constexpr int rampLength = 256;

    std::mutex rendering;  // never waited for: the game takes over when a device has stopped asking

    std::mutex exchange;  // guards what follows, and the shared part of the voices
    std::vector<Voice*> newVoices;
    Orders sentOrders;
    int64_t reportedClock = 0;

    // Only for the audio thread:
    Orders orders;
    Voice* firstVoice = nullptr;
    int64_t clock = 0;
    int loudness = rampLength;  // fades everything together; 0 while muted
};

}  // namespace engine
