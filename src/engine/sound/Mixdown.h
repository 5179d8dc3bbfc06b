#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "engine/sound/Voice.h"

namespace engine {

/// Adds up all voices. Render runs on the audio thread, which never waits and never allocates. Orders and
/// progress lie beside each voice, under a lock that both sides hold only while copying; if it is taken, the
/// audio thread goes on with what it knows and looks again in the next block.
class Mixdown {
public:
    using Voices = std::vector<std::shared_ptr<Voice>>;

    struct Orders {
        bool isStanding = false;  // with all sounds where they are
        bool isMuted = false;     // while they go on
    };

    // For the game's thread:

    /// Each voice with its orders. All that are new start at the same sample.
    void Send(const std::vector<std::pair<Voice*, Playback::Orders>>& voices, const Orders& orders);
    /// Brings the voices up to date, drops those that are done, and gives the time of the clock in samples.
    int64_t Receive(Voices& voices);
    /// Lets time pass unheard. Not while a device asks for sound, unless its thread is gone.
    void Skip(int count, bool isAlone);
    /// The lock under which both sides leave their news for each other.
    std::mutex& Exchange() { return exchange; }

    // For the device, or what takes its place:

    /// Left and right in turn.
    void Render(float* out, int count);

private:
    void TakeOrders();
    void TellProgress();
    bool IsHeard() const { return !orders.isStanding && !orders.isMuted; }
    int RenderPiece(float* out, int count);
    void Advance(int count, float* const* sides);
    void StandStill();

    static constexpr int rampLength = 256;

    std::mutex rendering;  // only tried: the game takes over when a device has stopped asking

    std::mutex exchange;  // for these, and for the threads' part of the voices
    std::vector<Voice*> newVoices;
    Orders sentOrders;
    int64_t toldClock = 0;

    // The audio thread's.
    Orders orders;
    Voice* firstVoice = nullptr;
    int64_t clock = 0;
    int loudness = rampLength;  // of all together; 0 while muted
};

}  // namespace engine
