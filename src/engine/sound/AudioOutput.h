#pragma once

#include <memory>
#include <optional>

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioGroup.h"

namespace engine {

class Voice;

/// Plays one sound at a time for its object. Playing again ends the last sound, and so does disabling this.
class AudioOutput : public Component {
public:
    AudioClip* Clip() const { return clip.Get(); }
    /// Ends what is playing, unless the clip is the same.
    void SetClip(Ref<AudioClip> value);
    bool Loops() const { return loop; }
    void SetLoop(bool value);
    float Volume() const { return volume; }
    void SetVolume(float value);
    void SetPitch(float value);
    AudioGroup* Group() const { return group.Get(); }
    void SetGroup(Ref<AudioGroup> value);

    void Play() { Start(std::nullopt); }
    // At a time of the audio clock, Mixer::Now, exact to the sample. If that time is over, the sound starts
    // where it would be by now.
    void PlayAt(double time) { Start(time); }
    void StopAt(double time);
    /// Fades out within a moment, so that there is no click.
    void Stop();
    /// Stops a little slower, or a loud sound would seem to be chopped off.
    void DieAway();
    /// True from the call of Play or PlayAt until the clip has run out or was stopped. Nothing ends while the
    /// sound is paused.
    bool IsPlaying() const;

    /// The position in the clip. Set it before playing to start there, or while playing to jump there.
    int64_t Sample() const;
    void SetSample(int64_t value);
    double Seconds() const;
    void SetSeconds(double value);

protected:
    void OnDisabled() override { DieAway(); }

private:
    void Start(std::optional<double> time);
    void UpdateVoice() const;

    Ref<AudioClip> clip;
    bool loop = false;
    float volume = 1;
    float pitch = 1;
    Ref<AudioGroup> group;
    int64_t startSample = 0;
    std::shared_ptr<Voice> voice;

    BOOST_DESCRIBE_CLASS(AudioOutput, (Component), (), (), (clip, loop, volume, pitch, group))
};

}  // namespace engine
