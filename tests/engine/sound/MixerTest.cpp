/*
 * Listens to what the mixer renders and compares it with the clips, sample by sample or by its
 * loudest and steepest places. Hear takes the part of the device and pulls samples, while
 * RunFrames and RunSeconds move the game on. The later tests let the two drift apart, to check the
 * clock that scheduling and the end of sounds depend on.
 */
#include "engine/sound/Mixer.h"

#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSnapshot.h"
#include "engine/sound/SoundTest.h"
#include "engine/sound/Voice.h"

namespace engine {
namespace {

class MixerTest : public SoundTest {};

TEST_F(MixerTest, ASoundReachesTheDeviceAsItWasRecorded) {
    std::vector<float> sine = Sine(5000, 440);
    AudioClip clip(rate, {sine});
    mixer.Play(clip);
    std::vector<float> heard;
    // Asks for 1, 4, 13, 40, 121, 364, 293 and so on, at most 800 samples, so the borders between
    // pieces fall in uneven places.
    for (int size = 1; heard.size() < sine.size(); size = size * 3 % 800 + 1) {
        std::vector<float> piece = Hear(size);
        heard.insert(heard.end(), piece.begin(), piece.end());
    }
    sine.resize(heard.size());  // pads it with silence
    EXPECT_EQ(heard, sine);
}

/// Scheduled like music: each piece starts when the previous one ends.
TEST_F(MixerTest, PiecesOfMusicJoinWithoutASeam) {
    struct {
        int sampleRate;
        float pitch;
        double start;
        float tolerance;  // for resampled pieces
    } cases[] = {{rate, 1, 0.125, 0}, {48'000, 1, 0.1, 1e-5f}, {rate, 1.1f, 0.1234, 1e-5f}};
    double heardSeconds = 0;
    for (const auto& one : cases) {
        std::vector<float> sine = Sine(20'000, 317, one.sampleRate);
        AudioClip whole(one.sampleRate, {sine});
        AudioClip first(one.sampleRate, {{sine.begin(), sine.begin() + 7001}});
        // Just 99 samples, so that two seams follow each other closely within one rendering.
        AudioClip second(one.sampleRate, {{sine.begin() + 7001, sine.begin() + 7100}});
        AudioClip third(one.sampleRate, {{sine.begin() + 7100, sine.end()}});
        // The uncut clip is the reference. It plays in one rendered second and the pieces in the
        // next, at the same offset, and each ends before its second is over.
        mixer.Play(whole, 0, heardSeconds + one.start)->pitch = one.pitch;
        std::vector<float> expected = Hear(rate);
        double start = ++heardSeconds + one.start;
        for (const AudioClip* piece : {&first, &second, &third}) {
            mixer.Play(*piece, 0, start)->pitch = one.pitch;
            // A higher pitch shortens a piece: at 1.1 and 44.1 kHz, 7001 samples last 0.1443 s
            // instead of 0.1588 s.
            start += piece->Length() / one.pitch;
        }
        std::vector<float> heard = Hear(rate);
        ++heardSeconds;
        // Two silences would be equal too.
        EXPECT_GT(Loudest(expected), 0.49);
        for (int i = 0; i < rate; ++i)
            ASSERT_NEAR(heard[i], expected[i], one.tolerance) << "sample " << i << " at pitch " << one.pitch;
    }
}

TEST_F(MixerTest, NoChangeIsHeardAsAClick) {
    // Holds 100 whole waves, so the loop itself has no step.
    AudioClip deep(rate, {Sine(rate, 100)});
    float steepest = 0;
    auto hear = [&] {
        // Odd lengths, so that each change comes in the middle of a wave.
        std::vector<float> heard = Hear(1511);
        RunFrames(1);
        steepest = std::max(steepest, Steepest(heard));
        // Leaves the first 1000 samples to the fade. The other 511 still hold a whole wave, 441
        // samples at 44.1 kHz, and thus its peak.
        return Loudest({heard.begin() + 1000, heard.end()});
    };
    auto voice = mixer.Play(deep);
    voice->loops = true;
    EXPECT_GT(hear(), 0.49);
    voice->volume = 0.2f;
    EXPECT_LT(hear(), 0.11);
    voice->volume = 1;
    EXPECT_GT(hear(), 0.49);
    mixer.SetPaused(true);
    EXPECT_EQ(hear(), 0);
    mixer.SetPaused(false);
    EXPECT_GT(hear(), 0.49);
    // Until now there was no listener and the sound was heard. Once some exist, one of them must
    // be enabled.
    AudioListener& ears = Make<AudioListener>();
    AudioListener& others = Make<AudioListener>();
    ears.SetEnabled(false);
    EXPECT_GT(hear(), 0.49);
    others.SetEnabled(false);
    EXPECT_EQ(hear(), 0);
    ears.SetEnabled(true);
    EXPECT_GT(hear(), 0.49);
    voice->Stop();
    EXPECT_EQ(hear(), 0);
    auto other = mixer.Play(deep);
    EXPECT_GT(hear(), 0.49);
    // Fades more slowly than Stop: still loud in the first piece and silent in the fifth. The clip
    // is far from its own end by then, so it is the fade that silences it.
    other->DieAway();
    EXPECT_GT(hear(), 0.3);
    for (int i = 0; i < 3; ++i)
        hear();
    EXPECT_EQ(hear(), 0);
    EXPECT_LT(steepest, 0.01f) << "a wave of its own has steps of 0.007";
}

TEST_F(MixerTest, GroupsParametersAndSnapshotsMultiply) {
    AudioGroup all, music, effects;
    all.volume = -6;
    music.parent = effects.parent = &all;
    music.parameter = "music";
    AudioSnapshot menu, silence;
    menu.levels = {{&music, -12}};
    silence.levels = {{&all, -80}};

    AudioClip even(rate, {std::vector<float>(rate, 0.5f)});
    auto voice = mixer.Play(even);
    voice->loops = true;
    // In relation to the clip's own level. As that is constant, a single sample tells the volume,
    // and silence gives minus infinity.
    auto decibels = [&] {
        Hear(1000);  // until the volume has settled
        return 20 * std::log10(Loudest(Hear(1)) / 0.5f);
    };
    EXPECT_NEAR(decibels(), 0, 0.01);
    voice->group = &effects;
    EXPECT_NEAR(decibels(), -6, 0.01);
    voice->group = &music;
    // Adds up along the parents: -10 for the parameter and -6 for the group above.
    mixer.SetParameter("music", -10);
    EXPECT_NEAR(decibels(), -16, 0.01);
    mixer.Show(&menu, 1);
    RunSeconds(0.5);
    EXPECT_NEAR(decibels(), -22, 0.01) << "halfway";
    world.time.SetScale(0);
    RunSeconds(0.5);
    EXPECT_NEAR(decibels(), -28, 0.01) << "also while the game is paused";
    mixer.SetParameter("music", 0);
    EXPECT_NEAR(decibels(), -18, 0.01);
    // Halfway from one snapshot to the other, music is at -6 and the whole at -40; the -6 of the
    // topmost group comes on top.
    mixer.Show(&silence, 1);
    RunSeconds(0.5);
    mixer.Show(nullptr, 1);  // fades from the current mix
    EXPECT_NEAR(decibels(), -6 - 6 - 40, 0.01);
    RunSeconds(1);
    EXPECT_NEAR(decibels(), -6, 0.01);
    // A level of -80 counts as full silence, not as a very small factor.
    mixer.Show(&silence, 0);
    EXPECT_EQ(decibels(), -INFINITY);
}

TEST_F(MixerTest, ManyLoudSoundsAtOnceAreNotCutOff) {
    AudioClip loud(rate, {Sine(rate, 100)});
    std::vector<std::shared_ptr<Voice>> voices;
    // Together they would reach 1.5. The result must stay below 1 but close to it, and without
    // sudden steps in the volume.
    for (int i = 0; i < 3; ++i)
        voices.push_back(mixer.Play(loud));
    std::vector<float> heard = Hear(rate);
    EXPECT_LT(Loudest(heard), 1);
    EXPECT_GT(Loudest(heard), 0.95);
    EXPECT_LT(Steepest(heard), 0.03f);
}

TEST_F(MixerTest, TheClockFollowsADeviceThatAsksForLargePieces) {
    int heard = 0;
    double before = 0;
    for (int frame = 1; frame < 600; ++frame) {
        // At 44.1 kHz a frame takes 735 samples, so pieces of 1024 come in frames 1, 2 and 3 but
        // not in 4. The clock must still advance evenly.
        for (; heard < frame * rate / 60; heard += 1024)
            mixer.Render(1024);
        world.RunFrame(1.0 / 60);
        double now = mixer.Now();
        EXPECT_NEAR(now, double(frame) / 60, 0.025);
        // The first frames are left out, as the clock needs time to settle.
        if (frame > 30) EXPECT_NEAR(now - before, 1.0 / 60, 0.0025);
        before = now;
    }
}

TEST_F(MixerTest, SoundsEndThoughTheDeviceAsksNoMore) {
    AudioClip second(rate, {std::vector<float>(rate)});
    // The device asks once and then falls silent.
    Hear(100);
    auto voice = mixer.Play(second);
    // The clip would be over by now if the frames had moved the clock from the start; they take
    // over a little later, but within 0.6 s.
    RunSeconds(1);
    EXPECT_TRUE(voice->IsPlaying());
    RunSeconds(0.6);
    EXPECT_FALSE(voice->IsPlaying());
    double now = mixer.Now();
    Hear(rate);
    RunFrames(1);
    EXPECT_GT(mixer.Now(), now) << "it is back";
}

}  // namespace
}  // namespace engine
