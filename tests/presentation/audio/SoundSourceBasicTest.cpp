/*
 * Plays sounds on a source that is driven by game frames and compares how and after how many
 * frames they end. Most tests call Play(), run frames and read TakeEnds(), where "over25" means
 * that a sound ran out after 25 frames, or half a second. Others hold on to the source to skip,
 * stop or restart single items, or examine the rendered samples of a fade.
 */
#include "engine/objects/Copy.h"
#include "presentation/audio/AudioTest.h"
#include "presentation/audio/SoundSourceBasic.h"

namespace quib {
namespace {

using SoundSourceBasicTest = AudioTest;

/// With frames of 1/50 s.
TEST_F(SoundSourceBasicTest, DelaysTrimsAndPitchSayHowLongAPlayTakes) {
    // Pitch shortens the start delay and the tone but not the end delay: 0.5 / 2 + 1 / 2 + 0.3 is
    // 1.05 s, or 53 frames when rounded up. Trims that leave nothing end the play in the next
    // frame. A pitch of zero still comes to an end: 880 frames are 17.6 s, 16 times the 1.1 s of
    // delay and tone.
    struct {
        const char* what;
        SoundItem item;
        const char* expected;
    } cases[] = {
        {"as it is", {}, "over50 "},
        {"an octave higher", {.pitch = 2}, "over25 "},
        {"with delays", {.startDelay = 0.5f, .endDelay = 0.3f}, "over90 "},
        {"with delays, higher", {.pitch = 2, .startDelay = 0.5f, .endDelay = 0.3f}, "over53 "},
        {"without its beginning", {.startTrim = 0.2f}, "over40 "},
        {"without its end", {.endTrim = 0.2f}, "over40 "},
        {"without all of it", {.startTrim = 0.6f, .endTrim = 0.6f}, "over1 "},
        {"fading out", {.fadeOut = 0.4f}, "over50 "},
        {"no pitch", {.pitch = 0, .startDelay = 0.1f}, "over880 "},
    };
    AudioClip& second = Clip(1);
    for (auto& one : cases) {
        one.item.clip = &second;
        SoundDef& sound = Define({});
        sound.items = {one.item};
        // Restarts the frame count, so that each expected number is counted from its own play.
        TakeEnds();
        Play(sound);
        // Has to be longer than the slowest case, which takes 17.6 s.
        RunSeconds(20);
        EXPECT_EQ(TakeEnds(), one.expected) << one.what;
    }
}

TEST_F(SoundSourceBasicTest, DelaysWaitForTheGameButFadesAndTheSoundDoNot) {
    SoundDef& sound = Define({&Clip(0.5)});
    sound.fadeOutDuration = 0.2f;
    SoundDef& delayed = Define({&Clip(0.5)});
    delayed.items[0].startDelay = 0.1f;
    world.time.SetScale(0);
    Play(sound);
    Play(sound)->Stop();
    Play(delayed);
    RunSeconds(5);
    // The delayed sound is absent: with the game's time at a standstill its delay never passes.
    // Once time runs again it needs 0.1 + 0.5 s, or 30 frames.
    EXPECT_EQ(TakeEnds(), "stopped10 over25 ");
    world.time.SetScale(1);
    RunSeconds(5);
    EXPECT_EQ(TakeEnds(), "over30 ");
}

TEST_F(SoundSourceBasicTest, ContinuousSoundsGoOnUntilTheyAreStopped) {
    AudioClip& clip = Clip(0.2);
    SoundDef& pair = Define({&clip, &clip});
    SoundDef& single = Define({&clip});
    pair.continuous = single.continuous = true;
    SoundSourceBase* sources[] = {Play(pair), Play(single)};
    // In these two seconds each sound passes from one item to the next about ten times, and no
    // frame may see a gap.
    for (int i = 0; i < 100; ++i) {
        RunFrames(1);
        EXPECT_TRUE(sources[0]->IsPlaying() && sources[1]->IsPlaying());
    }
    Sound::Stop(target, &pair);
    Sound::Stop(target, &single);
    EXPECT_EQ(TakeEnds(), "stopped100 stopped100 ");
}

TEST_F(SoundSourceBasicTest, ItCanSkipToTheNextItemAndStopOnlyWhatIsAskedFor) {
    SoundDef& pair = Define({&Clip(0.2), &Clip(0.4)});
    SoundDef& other = Define({&Clip(1)});
    pair.continuous = true;
    auto* source = dynamic_cast<SoundSourceBasic*>(Play(pair));
    RunSeconds(0.1);
    EXPECT_TRUE(source->PlayNext());
    EXPECT_TRUE(source->IsPlaying(pair.items[1]));
    RunSeconds(0.3);
    // Neither another sound nor an item that isn't playing any more may stop the source.
    source->Stop(other);
    source->Stop(pair.items[0]);
    // The second item began at 0.1 s and lasts until 0.5 s; it is now 0.4 s.
    EXPECT_TRUE(source->IsPlaying(pair.items[1])) << "from its beginning";
    source->Stop(pair.items[1]);
    EXPECT_EQ(TakeEnds(), "stopped20 ");
    EXPECT_FALSE(source->PlayNext());

    EXPECT_TRUE(source->Play(other));
    RunSeconds(0.5);
    EXPECT_TRUE(source->PlayNext());
    RunSeconds(0.8);
    // Skipping at 0.5 s started the item again, so it lasts until 1.5 s. Otherwise it would have
    // ended at 1 s, and it is now 1.3 s.
    EXPECT_TRUE(source->IsPlaying(other)) << "it repeats its only item";
}

TEST_F(SoundSourceBasicTest, TellsEachItemThatBegins) {
    struct : Tracked {
        void Add(SoundSourceBase* source, const StartedPlayingArgs& args) {
            starts += args.item->clip->Length() > 0.3f ? "long" : "short";
            if (args.volume == 0.5f && source->PlayingSound() == args.sound) ++halves;
        }
        std::string starts;
        int halves = 0;
    } notes;
    // This event is shared by all sources, so it can be subscribed before the sound has one.
    SoundSourceBase::StartedPlaying().Subscribe(&notes, &decltype(notes)::Add);
    SoundDef& sound = Define({&Clip(0.2), &Clip(0.4)});
    sound.continuous = true;
    Sound::Play(target, &sound, 0.5f);
    RunSeconds(0.7);
    // Items begin at 0, 0.2 and 0.6 s. The volume given to Play() has to reach all three.
    EXPECT_EQ(notes.starts, "shortlongshort");
    EXPECT_EQ(notes.halves, 3);
}

TEST_F(SoundSourceBasicTest, FadesAreHeardWithoutAClick) {
    // The low tone matters for the steepness below. At 50 Hz and a peak of 0.5 neighbouring
    // samples differ by at most 0.5 * 2 * pi * 50 / 44100 = 0.0036; the usual 441 Hz would reach
    // 0.031 and hide a click.
    SoundDef& sound = Define({&Clip(1, 50)});
    sound.fadeInDuration = 0.2f;
    sound.items[0].fadeOut = 0.2f;
    Play(sound);
    std::vector<float> heard;
    for (int i = 0; i < 60; ++i) {
        RunFrames(1);
        const std::vector<float> frame = Hear(rate / 50);
        heard.insert(heard.end(), frame.begin(), frame.end());
    }
    const auto part = [&](double from, double to) {
        return Loudest({heard.begin() + int(from * rate), heard.begin() + int(to * rate)});
    };
    EXPECT_LT(part(0, 0.05), 0.02f);
    EXPECT_GT(part(0.3, 0.7), 0.49f);
    EXPECT_LT(part(0.97, 1.2), 0.02f);
    EXPECT_LT(Steepest(heard), 0.008f) << "of the tone itself: 0.0036";
}

TEST_F(SoundSourceBasicTest, TheCopyOfAnObjectThatIsHeardIsSilent) {
    Play(Define({&Clip(1)}));
    Object& copy = Copy(target.Owner());
    RunFrames(1);
    // The source that plays is a child of the target's object, and the copy must not keep one.
    EXPECT_TRUE(copy.Children().empty());
    EXPECT_EQ(target.Owner().Children().size(), 1u);
}

}  // namespace
}  // namespace quib
