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

/// All that is heard, and the audio clock by which sounds start and stop to the sample.
///
/// Without a device the clock advances with the frames, so that a wait for a sound ends as it would with one.
/// In either case what the game reads stands still within a frame.
class Mixer : public WorldPart {
public:
    /// The rate of the game's sounds, which thus reach the device as they were recorded.
    static constexpr int sampleRate = 44100;

    Mixer();
    ~Mixer() override;

    /// The audio clock, in seconds.
    double Now() const;

    /// With the sound paused the audio clock stands still, and nothing ends.
    void SetPaused(bool value) { isPaused = value; }
    bool IsPaused() const { return isPaused; }
    /// For AudioListener. Without any that is enabled nothing is heard, unless there never was one.
    void CountListener(int change) { listeners = listeners.value_or(0) + change; }

    /// Changes the groups that have this parameter, in decibels: 0 leaves them alone, -80 is silence.
    /// Snapshots come on top of it.
    void SetParameter(const std::string& name, float decibels);
    /// Goes over to it within these seconds, even while the game is paused. Without one, all groups are as
    /// they are by themselves.
    void Show(const AudioSnapshot* snapshot, double seconds);

    /// Starts at a time of the audio clock, or else with the end of this frame. AudioOutput does it for
    /// objects.
    std::shared_ptr<Voice> Play(const AudioClip& clip, int64_t firstSample = 0,
                                std::optional<double> startTime = std::nullopt);

    /// For the app. False, and a warning, if there is no device.
    bool OpenDevice();

    /// For tests and tools, which thus take the place of a device: what is heard next, left and right in
    /// turn.
    std::vector<float> Render(int sampleCount);

private:
    struct Parts;

    bool IsHeard() const;
    bool IsStanding() const;
    void StartFrame();
    void EndFrame();
    void Send();
    void Follow(double passed);
    void Skip(double passed);

    const std::unique_ptr<Parts> parts;
    double lastFrame;        // by the unscaled clock
    double now = 0;          // in samples
    int64_t clock = 0;       // what has been rendered
    double deafSeconds = 0;  // since the device last asked for something
    bool isRenderedByHand = false;
    bool isPaused = false;
    std::optional<int> listeners;  // that are enabled
};

}  // namespace engine
