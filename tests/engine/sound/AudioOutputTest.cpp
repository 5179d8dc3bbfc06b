/*
 * Checks how an AudioOutput starts, pauses, loops and ends when no device is open. The frames then
 * move the audio clock, at 50 to the second, so durations can be counted in frames exactly. Silent
 * clips suffice for this, since their length is what matters. The last test renders sound to check
 * where it begins.
 */
#include "engine/sound/AudioOutput.h"

#include "engine/frame/Application.h"
#include "engine/sound/SoundTest.h"

namespace engine {
namespace {

class AudioOutputTest : public SoundTest {
protected:
    /// How many frames pass until nothing plays any more.
    int FramesToEnd() {
        // The check comes before the frame, so 0 means that it was silent already. The limit is 20
        // seconds.
        for (int frames = 0; frames < 1000; ++frames) {
            if (!output.IsPlaying()) return frames;
            RunFrames(1);
        }
        // Matches no expected count, so a sound without end fails the test.
        return -1;
    }

    AudioClip second{rate, {std::vector<float>(rate)}};
    AudioOutput& output = Make<AudioOutput>();
};

TEST_F(AudioOutputTest, WithoutADeviceASoundLastsAsLongAsWithOne) {
    AudioClip otherRate(48'000, {std::vector<float>(48'000), std::vector<float>(48'000)});
    AudioClip empty;
    // Frames are the seconds left, divided by the pitch, times 50: from the middle of a one-second
    // clip 0.5 * 50 = 25, an octave lower 1 / 0.5 * 50 = 100. With nothing left to play, a clip
    // still counts as playing until the next frame; without a clip nothing starts.
    struct {
        const char* what;
        Ref<AudioClip> clip;
        float pitch;
        int64_t start;
        int frames;
    } cases[] = {
        {"as recorded", &second, 1, 0, 50},         {"an octave higher", &second, 2, 0, 25},
        {"an octave lower", &second, 0.5f, 0, 100}, {"from its middle", &second, 1, rate / 2, 25},
        {"another rate", &otherRate, 1, 0, 50},     {"beyond its end", &second, 1, 2 * rate, 1},
        {"an empty clip", &empty, 1, 0, 1},         {"no clip", nullptr, 1, 0, 0},
    };
    for (const auto& one : cases) {
        output.SetClip(one.clip);
        output.SetPitch(one.pitch);
        output.SetSample(one.start);
        output.Play();
        EXPECT_EQ(output.IsPlaying(), one.clip != nullptr) << one.what << ", in the frame of the call";
        EXPECT_EQ(FramesToEnd(), one.frames) << one.what;
        EXPECT_EQ(output.Sample(), 0) << one.what;
    }
}

TEST_F(AudioOutputTest, NothingEndsWhileTheSoundOrTheApplicationIsPaused) {
    auto& application = world.Part<Application>();
    output.SetClip(&second);
    output.Play();
    // Half of the clip remains, which is the 25 frames at the end; either pause would be long
    // enough to finish it.
    RunSeconds(0.5);
    double before = mixer.Now();
    mixer.SetPaused(true);
    RunSeconds(3);
    mixer.SetPaused(false);
    application.SetPaused(true);
    RunSeconds(3);
    application.SetPaused(false);
    EXPECT_TRUE(output.IsPlaying());
    EXPECT_EQ(mixer.Now(), before);
    EXPECT_EQ(FramesToEnd(), 25);
}

TEST_F(AudioOutputTest, StartsAndStopsAtTimesOfTheAudioClock) {
    output.SetClip(&second);
    // Moves the clock away from zero, so that times of the clock differ from times since the call.
    RunSeconds(0.3);
    output.SetSeconds(0.25);
    output.PlayAt(mixer.Now() + 1);
    // The sound plays for 0.5 s, from 0.25 to 0.75 in the clip. After 0.2 s of it, 0.3 s or 15
    // frames are left, so the stop ends it and not the end of the clip.
    output.StopAt(mixer.Now() + 1.5);
    RunSeconds(1);
    EXPECT_EQ(output.Seconds(), 0.25);
    RunSeconds(0.2);
    EXPECT_NEAR(output.Seconds(), 0.45, 1e-4);
    EXPECT_EQ(FramesToEnd(), 15);
}

TEST_F(AudioOutputTest, LoopsUntilItIsToldNotTo) {
    output.SetClip(&second);
    output.SetLoop(true);
    output.Play();
    // Three whole rounds and a half; without the loop, the other half still plays to its end.
    RunSeconds(3.5);
    EXPECT_TRUE(output.IsPlaying());
    EXPECT_EQ(output.Sample(), rate / 2);
    output.SetLoop(false);
    EXPECT_EQ(FramesToEnd(), 25);
}

TEST_F(AudioOutputTest, EndsWhenItIsStoppedDisabledOrGetsAnotherClip) {
    AudioClip other(rate, {std::vector<float>(rate)});
    output.SetClip(&second);
    output.Play();
    output.Stop();
    EXPECT_FALSE(output.IsPlaying());
    output.Play();
    // Another clip ends the sound and doesn't start by itself.
    output.SetClip(&other);
    EXPECT_FALSE(output.IsPlaying());
    output.Play();
    output.Owner().SetActive(false);
    EXPECT_FALSE(output.IsPlaying());
    output.Play();
    EXPECT_FALSE(output.IsPlaying()) << "a sleeping object makes no sound";
}

TEST_F(AudioOutputTest, BeginsAtTheSampleSetInItsFirstFrame) {
    AudioClip sine(rate, {Sine(rate, 440)});
    output.SetClip(&sine);
    output.Play();
    // Set after Play but before anything is rendered, so the very first sample heard must be this
    // one, without a trace of the beginning.
    output.SetSample(1234);
    EXPECT_TRUE(output.IsPlaying());
    EXPECT_EQ(Hear(1)[0], Sine(rate, 440)[1234]);
}

}  // namespace
}  // namespace engine
