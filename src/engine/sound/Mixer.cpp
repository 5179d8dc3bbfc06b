#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/basics/Time.h"
#include "engine/frame/Application.h"
#include "engine/frame/Tasks.h"
#include "engine/sound/AudioDevice.h"
#include "engine/sound/BackgroundDecoder.h"
#include "engine/sound/GroupLevels.h"
#include "engine/sound/Mixdown.h"
#include "engine/sound/Resampler.h"

namespace engine {

struct Mixer::Parts {
    GroupLevels levels;
    Mixdown::Voices voices;
    Mixdown mixdown;
    BackgroundDecoder decoder;
    AudioDevice device{mixdown};  // last, so that its thread ends first
};

Mixer::Mixer() : parts(std::make_unique<Parts>()), lastFrame(World::Current().time.Exact(Clock::Unscaled)) {
    World::Current().OnReadDevices.Subscribe(this, &Mixer::StartFrame);
    World::Current().OnBeforeDraw.Subscribe(this, &Mixer::EndFrame);
    World::Current().tasks.ShareLock(parts->mixdown.Exchange());
}

Mixer::~Mixer() = default;

double Mixer::Now() const {
    return std::floor(now + 1e-3) / sampleRate;  // a whole sample, so that times counted from it are, too
}

void Mixer::SetParameter(const std::string& name, float decibels) {
    parts->levels.SetParameter(name, decibels);
}

void Mixer::Show(const AudioSnapshot* snapshot, double seconds) {
    parts->levels.Show(snapshot, seconds);
}

std::shared_ptr<Voice> Mixer::Play(const AudioClip& clip, int64_t firstSample,
                                   std::optional<double> startTime) {
    if (startTime) *startTime *= sampleRate;
    int64_t first = std::clamp<int64_t>(firstSample, 0, clip.SampleCount());
    return parts->voices.emplace_back(new Voice(clip, first, startTime));
}

bool Mixer::OpenDevice() {
    Resampler::For(1);  // so that its tables aren't made on the audio thread
    parts->decoder.StartThread();
    return parts->device.Open();
}

std::vector<float> Mixer::Render(int sampleCount) {
    isRenderedByHand = true;
    std::vector<float> samples(2 * sampleCount);
    constexpr int maxBlockLength = 4096;  // music is decoded in between
    for (int done = 0; done < sampleCount; done += maxBlockLength) {
        Send();
        parts->mixdown.Render(&samples[2 * done], std::min(maxBlockLength, sampleCount - done));
    }
    return samples;
}

bool Mixer::IsHeard() const {
    return isRenderedByHand || (parts->device.IsOpen() && !World::Current().IsRehearsal());
}

bool Mixer::IsClockPaused() const {
    return isPaused || World::Current().Part<Application>().IsPaused();
}

void Mixer::StartFrame() {
    double passed = World::Current().time.Exact(Clock::Unscaled) - lastFrame;
    lastFrame += passed;
    parts->levels.Advance(passed);
    if (!World::Current().IsRehearsal()) parts->device.Update();
    Send();
    if (IsClockPaused()) return;
    int64_t clockBefore = clock;
    clock = parts->mixdown.Receive(parts->voices);
    secondsSinceRender = clock == clockBefore ? secondsSinceRender + passed : 0;
    constexpr double maxSilence = 0.5;  // then the frames take over, or a wait for a sound would hang
    if (IsHeard() && secondsSinceRender < maxSilence)
        Follow(passed);
    else
        Skip(passed);
}

/// Sounds of one frame start together, once the frame has set them all up.
void Mixer::EndFrame() {
    if (IsHeard()) Send();
}

void Mixer::Send() {
    if (IsHeard()) {
        BackgroundDecoder::Sources sources;
        for (const auto& voice : parts->voices)
            sources.push_back(voice->source);
        parts->decoder.Serve(std::move(sources));
    }
    std::vector<std::pair<Voice*, Playback::Orders>> orders;
    for (const auto& voice : parts->voices)
        orders.push_back({voice.get(), voice->OrdersAt(parts->levels.VolumeOf(voice->group.Get()))});
    parts->mixdown.Send(orders, {IsClockPaused(), listeners == 0});
}

/// The device asks for some hundred samples at a time. `now` follows the frames instead, and drifts towards
/// it.
void Mixer::Follow(double passed) {
    constexpr double farAway = sampleRate / 5;
    double next = now + passed * sampleRate;
    double ahead = next - double(clock);
    next -= std::abs(ahead) > farAway ? ahead : ahead / 10;
    now = std::max(now, next);
}

void Mixer::Skip(double passed) {
    now += passed * sampleRate;
    auto due = int64_t(now + 1e-3);
    if (due > clock) parts->mixdown.Skip(int(due - clock), World::Current().IsRehearsal());
    clock = parts->mixdown.Receive(parts->voices);
}

}  // namespace engine
