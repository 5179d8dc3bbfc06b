#pragma once

#include <memory>
#include <optional>

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioGroup.h"

namespace engine {

class Voice;

/// Plays one sound at a time for its object. A new play ends the one before, and so does disabling it.
class AudioOutput : public Component {
public:
    AudioClip* Clip() const { return clip.Get(); }
    /// Another clip ends what is playing.
    void SetClip(Ref<AudioClip> value);
    bool Loops() const { return loop; }
    void SetLoop(bool value);
    float Volume() const { return volume; }
    void SetVolume(float value);
    void SetPitch(float value);
    AudioGroup* Group() const { return group.Get(); }
    void SetGroup(Ref<AudioGroup> value);

    void Play() { Start(std::nullopt); }
    // At a time of the audio clock, Mixer::Now, to the sample. What should have begun already is heard from
    // where it would be by now.
    void PlayAt(double time) { Start(time); }
    void StopAt(double time);
    /// Without a click.
    void Stop();
    /// True from the call of Play or PlayAt until the clip ran out or was stopped. Nothing ends while the
    /// sound is paused.
    bool IsPlaying() const;

    /// Where in the clip it is. Set before a play, that is where it will start; set during one, it goes on
    /// from there.
    int64_t Sample() const;
    void SetSample(int64_t value);
    double Seconds() const;
    void SetSeconds(double value);

protected:
    void OnDisabled() override { Stop(); }

private:
    void Start(std::optional<double> time);
    void Tell() const;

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
