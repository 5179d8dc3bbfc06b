/*
 * Records music made of noise clips and looks for the exact sample at which each clip begins.
 * Play() starts the first item one second ahead on the audio clock, which is why Find() is
 * expected to return `rate`. From there items have to join without a missing or doubled sample,
 * although Listen() runs frames of uneven length. The later tests cover how a play ends, fades and
 * overlaps with the next one.
 */
#include "presentation/audio/MusicTest.h"

namespace quib {
namespace {

using SoundSourceScheduledTest = MusicTest;

TEST_F(SoundSourceScheduledTest, ItemsFollowEachOtherToTheSample) {
    Play(Music({&Clip(a), &Clip(b)}));
    EXPECT_EQ(Find(Listen(3), {&a, &b, &a, &b}), rate);
}

TEST_F(SoundSourceScheduledTest, ASingleItemLoopsToTheSample) {
    Play(Music({&Clip(a)}));
    EXPECT_EQ(Find(Listen(3), {&a, &a, &a, &a, &a}), rate);
}

TEST_F(SoundSourceScheduledTest, MusicChangesExactlyWhereThePlayingItemEnds) {
    SoundDef& music = Music({&Clip(a), &Clip(b), &Clip(c)});
    auto* source = dynamic_cast<SoundSourceScheduled*>(Play(music));
    // This stops inside a, which began at 1 s. By then b is already planned as the next item, and
    // Reschedule() has to replace it with the one after.
    std::vector<float> heard = Listen(1.1);
    source->Reschedule();
    const std::vector<float> rest = Listen(2);
    heard.insert(heard.end(), rest.begin(), rest.end());
    EXPECT_EQ(Find(heard, {&a, &c, &a}), rate) << "b was to come";
}

/// The change may be requested in the very frame in which the next item has started.
TEST_F(SoundSourceScheduledTest, AChangeThatComesTooLateKeepsTheBeat) {
    SoundDef& music = Music({&Clip(a), &Clip(b), &Clip(c)});
    auto* source = dynamic_cast<SoundSourceScheduled*>(Play(music));
    std::vector<float> heard = Listen(1.1);
    // The sample at which a ends and b begins.
    const int seam = rate + int(a.size());
    // Renders sound without running a frame, until 200 samples of b have been heard. The source
    // gets no chance to act in between.
    const std::vector<float> late = Hear(seam + 200 - int(heard.size()));
    heard.insert(heard.end(), late.begin(), late.end());
    source->Reschedule();
    const std::vector<float> rest = Listen(2);
    heard.insert(heard.end(), rest.begin(), rest.end());
    // c joins late but lies where it would be had it begun at the seam. The search leaves out its
    // first 2000 samples, since b sounds in part of them. That a and b follow on time proves that
    // the beat was kept.
    const std::vector<float> restOfC(c.begin() + 2000, c.end());
    EXPECT_EQ(Find(heard, {&restOfC, &a, &b}), seam + 2000);
}

TEST_F(SoundSourceScheduledTest, TrimsCutToTheSample) {
    SoundDef& music = Music({&Clip(c), &Clip(b)});
    music.items[0].startTrim = 0.1f;
    music.items[0].endTrim = 0.2f;
    // At 44100 samples per second 4410 are cut from the front and 8820 from the end, which leaves
    // 6781 of 20011.
    const std::vector<float> middle(c.begin() + rate / 10, c.end() - rate / 5);
    Play(music);
    EXPECT_EQ(Find(Listen(3), {&middle, &b, &middle}), rate);
}

TEST_F(SoundSourceScheduledTest, TheBeatDecidesWhenItStarts) {
    SoundDef& music = Music({&Clip(a)});
    music.syncInterval = 2;
    Play(music);
    // With an interval of 2 s the start moves from the first second to the next multiple of two.
    EXPECT_EQ(Find(Listen(3), {&a}), 2 * rate);
    Sound::Stop(target, &music);
    while (mixer.Now() < 5)
        world.RunFrame(0.1);
}

/// The delay of an item only separates it from the next one.
TEST_F(SoundSourceScheduledTest, ItEndsWhenItsPlaylistDoes) {
    SoundDef& once = Music({&Clip(1)});
    once.continuous = false;
    once.items[0].endDelay = 0.5f;
    Play(once);
    RunSeconds(5);
    // One second of lead and one of sound make 100 frames. The end delay would make it 125 if it
    // counted after the last item.
    EXPECT_EQ(TakeEnds(), "over100 ");
}

TEST_F(SoundSourceScheduledTest, ANewPlayMayBeginWhileTheOldOneFades) {
    SoundDef& music = Music({&Clip(3, 50)});
    music.fadeOutDuration = 1;
    SoundSourceBase* source = Play(music);
    RunSeconds(1.5);
    world.time.SetScale(0);  // as in a menu
    source->Stop();
    // The target no longer counts as playing the music as soon as the fade begins, though the
    // source itself is busy until the fade is over. This is what lets the next play start.
    EXPECT_FALSE(Sound::IsPlaying(target, &music));
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_TRUE(Play(music));
    RunSeconds(2);
    // 75 frames until the stop and 50 of fading, which the halted game time doesn't hold up.
    EXPECT_EQ(TakeEnds(), "stopped125 ");
    EXPECT_TRUE(Sound::IsPlaying(target, &music));
}

TEST_F(SoundSourceScheduledTest, AnItemFadesByTheAudioClockAlsoInAPausedGame) {
    world.time.SetScale(0);
    SoundDef& music = Music({&Clip(1, 50)});
    music.continuous = false;
    music.items[0].fadeIn = 0.3f;
    music.items[0].fadeOut = 0.3f;
    Play(music);
    const std::vector<float> heard = Listen(2.2);
    const auto part = [&](double from, double to) {
        return Loudest({heard.begin() + int(from * rate), heard.begin() + int(to * rate)});
    };
    EXPECT_LT(part(1, 1.05), 0.02f);
    // The item sounds from 1 to 2 s, so between the two fades it has its full level from 1.3 to
    // 1.7 s.
    EXPECT_GT(part(1.4, 1.6), 0.49f);
    EXPECT_LT(part(1.95, 2), 0.05f);
    EXPECT_LT(Steepest(heard), 0.008f);
}

}  // namespace
}  // namespace quib
