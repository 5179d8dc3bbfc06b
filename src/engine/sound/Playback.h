#pragma once

#include <cstdint>
#include <limits>
#include <optional>

namespace engine {

class SampleSource;

/// One playing of a sound, sample by sample of the audio clock. Belongs to the audio thread, which follows
/// what the game orders and tells how far it is.
class Playback {
public:
    static constexpr int longestPiece = 256;  // samples that are mixed at once
    static constexpr double fastest = 16;

    struct Orders {
        float volume = 1;
        double step = 1;  // samples of the sound for one that is heard
        bool loops = false;
        bool isStopped = false;
        int64_t stopAt = std::numeric_limits<int64_t>::max();
    };
    struct Progress {
        int64_t sample = 0;
        bool hasEnded = false;
        bool isSilent = false;  // for ever
    };

    /// Without a start time it begins as soon as it can.
    Playback(SampleSource& source, int64_t length, int64_t first, std::optional<double> startAt);

    /// A time of the clock as a whole sample. Exact times are off by rounding errors only, and both ends of a
    /// seam must come out the same.
    static int64_t WholeSample(double time);

    void Follow(const Orders& orders);
    Progress TellProgress() const;

    /// Time stands still, and only what was stopped goes.
    void StandStill() { isSilent |= orders.isStopped; }
    /// Goes on by `count` samples, and adds what is heard to the two channels if there is a listener.
    void Advance(int64_t clock, int count, float* const* sides);

private:
    // Samples until a new volume is reached. So changes don't click, and a fade made of frames sounds smooth.
    static constexpr int rampLength = 800;

    int Begin(int64_t clock, int count, bool isHeard);
    void Mix(int count, float* const* sides);
    void ReadSamples(int64_t from, int count, float* const* channels);
    void FillGains(float* gains, int count);
    void SetTarget(float volume);
    bool IsExact() const;

    SampleSource& source;
    const int64_t length;
    const int64_t first;
    std::optional<double> startAt;
    Orders orders;

    bool hasBegun = false;
    bool isSilent = false;
    double place;  // in the sound; its loop is unrolled
    int64_t end;
    float gain = 0;
    float gainTarget = 0;
    float gainStep = 0;
    int rampLeft = 0;
};

}  // namespace engine
