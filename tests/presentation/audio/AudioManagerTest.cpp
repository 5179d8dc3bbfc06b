/*
 * Plays a long tone through one mixer group and reads the manager's volumes and snapshots off the
 * measured loudness. The fixture starts the tone before each test; a test then calls the manager
 * and asks Level() what has become of the tone. Both ways of changing the volume meet in the same
 * group: SetVolume through its parameter "musicVolume", the snapshots through levels of -20 and
 * -40 dB.
 */
#include "presentation/audio/AudioManager.h"

#include "engine/TestListener.h"
#include "engine/scenes/Scenes.h"
#include "presentation/audio/AudioTest.h"

namespace quib {
namespace {

using Channel = AudioManager::VolumeChannel;

class AudioManagerTest : public AudioTest {
protected:
    AudioManagerTest() {
        group.parameter = "musicVolume";
        for (AudioSnapshot* snapshot : {&soft, &softer})
            snapshot->levels = {{&group, snapshot == &soft ? -20.0f : -40.0f}};
        SoundDef& tone = Define({&Clip(60)});
        Hear(0);
        Play(tone);
    }

    /// The current volume in decibels.
    float Level() {
        // A second of frames and sound goes by first, so that the peak is taken after a transition
        // and not in the middle of it.
        for (int i = 0; i < 50; ++i) {
            RunFrames(1);
            Hear(rate / 50);
        }
        // A peak of 0.5 counts as 0 dB. Rounding hides small errors: -9.93 becomes -10.
        return std::round(20 * std::log10(Loudest(Hear(rate / 10)) / 0.5f));
    }

    AudioManager& audio = *AudioManager::Instance();
    AudioSnapshot soft, softer;
    Component& menu = Make<Sound>("menu");
    Component& popup = Make<Sound>("popup");
};

TEST_F(AudioManagerTest, VolumesAreAppliedAndAnnounced) {
    std::string kept;
    const TestListener keeper(audio.OnVolumeChanged, [&](Channel channel, float volume) {
        // Channel and volume share one number: Music at 0.5 gives 1 * 100 + 0.5, written as
        // 100.500000.
        kept += std::to_string(int(channel) * 100 + volume) + " ";
    });
    // 1.5 is cut to 1, which is the present volume, so no listener is called.
    audio.SetVolume(Channel::Music, 1.5f);
    EXPECT_EQ(kept, "") << "it is 1 already";
    EXPECT_EQ(Level(), 0);
    audio.SetVolume(Channel::Music, 0.5f);
    audio.SetVolume(Channel::Effects, 0.25f);
    EXPECT_EQ(kept, "100.500000 200.250000 ");
    EXPECT_EQ(Level(), -10);
    audio.SetVolume(Channel::Music, 0);
    EXPECT_EQ(Level(), -std::numeric_limits<float>::infinity());
    EXPECT_THROW(audio.GetVolume(Channel::None), std::exception);
}

TEST_F(AudioManagerTest, DecibelsAndBack) {
    // The curve is steeper than the usual 20 * log10: 33 * log10(0.5) is -9.93, and 33 *
    // log10(0.01) is -66. Zero has no logarithm and is given the floor of -80.
    EXPECT_NEAR(AudioManager::LinearToDb(0.5f), -9.93, 0.01);
    EXPECT_NEAR(AudioManager::LinearToDb(0.01f), -66, 0.01);
    EXPECT_EQ(AudioManager::LinearToDb(0), -80);
    EXPECT_EQ(AudioManager::DbToLinear(-80), 0);
    EXPECT_EQ(AudioManager::DbToLinear(3), 1);
    EXPECT_NEAR(AudioManager::DbToLinear(AudioManager::LinearToDb(0.3f)), 0.3, 1e-5);
}

TEST_F(AudioManagerTest, TheLatestSnapshotRequestCounts) {
    audio.TransitionToSnapshot(menu, &soft);
    audio.TransitionToSnapshot(popup, &softer);
    EXPECT_EQ(Level(), -40);
    audio.ResetSnapshot(menu);
    EXPECT_EQ(Level(), -40);
    // Asking again moves menu ahead of popup. The repeated request counts once, so a single reset
    // further down is enough to bring popup's -40 back.
    audio.TransitionToSnapshot(menu, &soft);
    audio.TransitionToSnapshot(menu, &soft);
    EXPECT_EQ(Level(), -20);
    audio.ResetSnapshot(menu, &softer);
    EXPECT_EQ(Level(), -20) << "that one isn't his";
    audio.ResetSnapshot(menu);
    EXPECT_EQ(Level(), -40);
    audio.ResetSnapshot(popup);
    EXPECT_EQ(Level(), 0);
}

TEST_F(AudioManagerTest, ADeadOwnersRequestDoesNotCount) {
    audio.TransitionToSnapshot(menu, &soft);
    audio.TransitionToSnapshot(popup, &softer);
    popup.Owner().DestroyNow();
    // Once the unloading of a scene has been announced, the request of the destroyed popup is gone
    // and menu's older one counts again.
    world.scenes.OnUnloaded("menus.json");
    EXPECT_EQ(Level(), -20);
    EXPECT_NE(TakeErrors().find("Owner 'popup'"), std::string::npos);
}

TEST_F(AudioManagerTest, ASecondManagerGivesWay) {
    Make<AudioManager>();
    RunFrames(1);
    EXPECT_EQ(AudioManager::Instance(), &audio);
    SoundDef& hum = Define({&Clip(9)});
    audio.PlayPermanentSound(&hum);
    EXPECT_TRUE(Sound::IsPlaying(audio, &hum));
    audio.StopPermanentSound(&hum);
    EXPECT_FALSE(Sound::IsPlaying(audio, &hum));
}

}  // namespace
}  // namespace quib
