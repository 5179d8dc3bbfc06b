/*
 * Keeps the settings of a sound and steers at most one voice, which Start gets from the mixer.
 * Setters store a value and pass it on to the voice, if there is one. Stop forgets both the voice
 * and the start position, so a position set beforehand counts for one start only.
 */
#include "engine/sound/AudioOutput.h"

#include <cmath>

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Voice.h"

namespace engine {

REGISTER_COMPONENT(AudioOutput)

void AudioOutput::SetClip(Ref<AudioClip> value) {
    if (clip != value) Stop();
    clip = value;
}

void AudioOutput::SetLoop(bool value) {
    loop = value;
    UpdateVoice();
}

void AudioOutput::SetVolume(float value) {
    volume = value;
    UpdateVoice();
}

void AudioOutput::SetPitch(float value) {
    pitch = value;
    UpdateVoice();
}

void AudioOutput::SetGroup(Ref<AudioGroup> value) {
    group = value;
    UpdateVoice();
}

void AudioOutput::UpdateVoice() const {
    if (!voice) return;
    voice->loops = loop;
    voice->volume = volume;
    voice->pitch = pitch;
    voice->group = group;
}

void AudioOutput::Start(std::optional<double> time) {
    // Must be read before Stop, which sets it back to 0.
    int64_t first = startSample;
    Stop();
    if (!clip || !IsActiveAndEnabled()) return;
    voice = World::Current().Part<Mixer>().Play(*clip, first, time);
    // The mixer was told only the clip, position and time, so the voice still needs the other
    // settings.
    UpdateVoice();
}

void AudioOutput::StopAt(double time) {
    if (voice) voice->StopAt(time);
}

void AudioOutput::Stop() {
    if (voice) voice->Stop();
    voice = nullptr;
    startSample = 0;
}

void AudioOutput::DieAway() {
    if (voice) voice->DieAway();
    Stop();
}

bool AudioOutput::IsPlaying() const {
    return voice && voice->IsPlaying();
}

int64_t AudioOutput::Sample() const {
    return IsPlaying() ? voice->Sample() : startSample;
}

void AudioOutput::SetSample(int64_t value) {
    bool wasPlaying = IsPlaying();
    // Play starts from here. If nothing is playing, the value waits for the next start.
    startSample = value;
    if (wasPlaying) Play();
}

double AudioOutput::Seconds() const {
    return clip ? double(Sample()) / clip->SampleRate() : 0;
}

void AudioOutput::SetSeconds(double value) {
    // Rounds to the nearest sample: 1.5 seconds at 44100 are sample 66150.
    if (clip) SetSample(std::llround(value * clip->SampleRate()));
}

}  // namespace engine
