#pragma once

#include <algorithm>

#include "engine/basics/Random.h"
#include "presentation/audio/AudioTest.h"
#include "presentation/audio/SoundSourceScheduled.h"

namespace quib {

/// For tests of how clips follow each other. They are noise, so that a single missing or doubled sample
/// shows.
class MusicTest : public AudioTest {
protected:
    MusicTest() {
        Object& object = Object::Create("music");
        object.SetActive(false);
        original = &object.Add<SoundSourceScheduled>();
    }

    std::vector<float> Noise(int count) {
        std::vector<float> samples(count);
        for (float& sample : samples)
            sample = world.random.Range(-0.5f, 0.5f);
        return samples;
    }

    SoundDef& Music(const std::vector<AudioClip*>& clips) {
        SoundDef& music = Define(clips);
        music.sourceTemplate = original;
        music.continuous = true;
        return music;
    }

    /// Runs frames of uneven length, as on a player's machine. Returns what is heard meanwhile.
    std::vector<float> Listen(double seconds) {
        std::vector<float> heard = Hear(0);  // from now on the clock goes by what is heard
        while (heard.size() < seconds * rate) {
            const int samples = world.random.Range(300, 2000);
            world.RunFrame(double(samples) / rate);
            const std::vector<float> frame = Hear(samples);
            heard.insert(heard.end(), frame.begin(), frame.end());
        }
        return heard;
    }

    /// Where these parts begin in `heard`, provided that they follow each other seamlessly.
    static int Find(const std::vector<float>& heard, const std::vector<const std::vector<float>*>& parts) {
        std::vector<float> wanted;
        for (const auto* part : parts)
            wanted.insert(wanted.end(), part->begin(), part->end());
        const auto found = std::search(heard.begin(), heard.end(), wanted.begin(), wanted.end(),
                                       [](float one, float other) { return std::abs(one - other) < 1e-5f; });
        return found == heard.end() ? -1 : int(found - heard.begin());
    }

    Ref<SoundSourceScheduled> original;
    const std::vector<float> a = Noise(12'345);
    const std::vector<float> b = Noise(7'001);
    const std::vector<float> c = Noise(20'011);
};

}  // namespace quib
