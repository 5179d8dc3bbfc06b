#pragma once

#include <cstdint>
#include <limits>
#include <optional>

namespace engine {

class SampleSource;

/// One playing of a sound, sample by sample of the audio clock. Belongs to the audio thread, which follows
/// the game's orders and reports its progress.
class Playback {
public:
    static constexpr int maxBlockLength = 256;  // samples that are mixed at once
    static constexpr double fastest = 16;

    struct Orders {
        float volume = 1;
        double step = 1;  // samples of the sound per sample heard
        bool loops = false;
        bool isStopped = false;
        bool diesAway = false;  // when stopped
        int64_t stopAt = std::numeric_limits<int64_t>::max();
    };
    struct Progress {
        int64_t sample = 0;
        bool hasEnded = false;
        bool isSilent = false;  // for good
    };

    /// Without a start time it begins as soon as possible.
    Playback(SampleSource& source, int64_t length, int64_t first, std::optional<double> startAt);

    /// Rounds a time of the clock to a whole sample. Exact times are off by rounding errors only, and the end
    /// of one sound must round to the same sample as the start of the next.
    static int64_t WholeSample(double time);

    void Follow(const Orders& orders);
    Progress ReportProgress() const;

    /// For while time stands still: only what was stopped ends.
    void StandStill() { isSilent |= orders.isStopped; }
    /// Advances by `count` samples, and adds what is heard to the two channels, unless `sides` is null.
    void Advance(int64_t clock, int count, float* const* sides);

private:
    // Samples until a new volume is reached. Changes don't click, and a fade made of frames sounds smooth.
    static constexpr int rampLength = 800;
    static constexpr int dyingLength = 6000;

    int Begin(int64_t clock, int count, bool isHeard);
    void Mix(int count, float* const* sides);
    void ReadSamples(int64_t from, int count, float* const* channels);
    void FillGains(float* gains, int count);
    void SetTarget(float volume, int length);
    bool IsExact() const;

    SampleSource& source;
    const int64_t length;
    const int64_t first;
    std::optional<double> startAt;
    Orders orders;

    bool hasBegun = false;
    bool isSilent = false;
    double place;  // in the sound, with its loop unrolled
    int64_t end;
    float gain = 0;
    float gainTarget = 0;
    float gainStep = 0;
    int rampLeft = 0;
};

}  // namespace engine
