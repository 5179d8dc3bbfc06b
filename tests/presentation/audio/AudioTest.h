#pragma once

#include <deque>

#include "engine/sound/SoundTest.h"
#include "presentation/audio/Sound.h"

namespace quib {

/// For tests that play sounds on an object and note how they end.
class AudioTest : public SoundTest {
protected:
    /// This many seconds of a tone.
    AudioClip& Clip(double seconds, double frequency = 441) {
        return Clip(Sine(int(seconds * rate + 0.5), frequency));
    }
    AudioClip& Clip(std::vector<float> samples) {
        return clips.emplace_back(rate, std::vector<std::vector<float>>{std::move(samples)});
    }

    /// A sound that plays these clips, in a group.
    SoundDef& Define(const std::vector<AudioClip*>& itemClips) {
        SoundDef& sound = sounds.emplace_back();
        for (AudioClip* clip : itemClips)
            sound.items.emplace_back().clip = clip;
        sound.mixerGroup = &group;
        return sound;
    }

    SoundSourceBase* Play(SoundDef& sound) {
        SoundSourceBase* source = Sound::Play(target, &sound);
        if (source) source->FinishedPlaying.Subscribe(&notes, &Notes::Add);
        return source;
    }

    /// How sounds have ended since the last call, each with the number of frames that took.
    std::string TakeEnds() {
        notes.firstFrame = world.time.Frame();
        return std::exchange(notes.ends, "");
    }

    /// The level of the target's tone after this time, in decibels.
    float LevelAfter(double seconds) {
        for (int i = 0; i < int(seconds / frameSeconds + 0.5); ++i) {
            RunFrames(1);
            Hear(int(rate * frameSeconds));
        }
        return std::round(20 * std::log10(Loudest(Hear(rate / 10)) / 0.5f));
    }

    AudioGroup group;
    Component& target = Make<AudioOutput>("target");

private:
    struct Notes : Tracked {
        void Add(SoundSourceBase*, const FinishedPlayingArgs& how) {
            ends += how.fadeSkipped ? "stopped" : how.stopped ? "cut" : "over";
            ends += std::to_string(World::Current().time.Frame() - firstFrame) + " ";
        }
        std::string ends;
        uint32_t firstFrame = 1;
    };

    Notes notes;
    std::deque<AudioClip> clips;
    std::deque<SoundDef> sounds;
};

}  // namespace quib
