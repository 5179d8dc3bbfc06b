#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/frame/World.h"

namespace engine {

class AudioClip;
class AudioSnapshot;
class Voice;

/// Everything that is heard, and the audio clock, by which sounds start and stop exact to the sample.
///
/// Without a device the clock advances with the frames, so that waiting for a sound takes as long as with
/// one. Either way, what the game reads stands still within a frame.
class Mixer : public WorldPart {
public:
    /// The rate of the game's sounds, so that they reach the device as they were recorded.
    static constexpr int sampleRate = 44100;

    Mixer();
    ~Mixer() override;

    /// The audio clock, in seconds.
    double Now() const;

    /// While paused, the audio clock stands still and no sound ends.
    void SetPaused(bool value) { isPaused = value; }
    bool IsPaused() const { return isPaused; }
    /// For AudioListener. Nothing is heard while none is enabled, unless there never was one.
    void CountListener(int change) { listeners = listeners.value_or(0) + change; }

    /// Changes the groups with this parameter, in decibels: 0 leaves them alone, -80 is silence. Snapshots
    /// are added on top.
    void SetParameter(const std::string& name, float decibels);
    /// Fades to the snapshot within these seconds, even while the game is paused. Null returns all groups to
    /// their own volumes.
    void Show(const AudioSnapshot* snapshot, double seconds);

    /// Starts at a time of the audio clock, or by default at the end of this frame. Objects do it through an
    /// AudioOutput.
    std::shared_ptr<Voice> Play(const AudioClip& clip, int64_t firstSample = 0,
                                std::optional<double> startTime = std::nullopt);

    /// For the app. False, and a warning, if there is no device.
    bool OpenDevice();

    /// For tests and tools that take the place of a device. Returns what is heard next, left and right
    /// alternating.
    std::vector<float> Render(int sampleCount);

private:
    struct Parts;

    bool IsHeard() const;
    bool IsClockPaused() const;
    void StartFrame();
    void EndFrame();
    void Send();
    void Follow(double passed);
    void Skip(double passed);

    const std::unique_ptr<Parts> parts;
    double lastFrame;               // by the unscaled clock
    double now = 0;                 // in samples
    int64_t clock = 0;              // in samples, as last rendered
    double secondsSinceRender = 0;  // since the device last asked for samples
    bool isRenderedByHand = false;
    bool isPaused = false;
    std::optional<int> listeners;  // the number of enabled ones
};

}  // namespace engine
