#include "engine/frame/Random.h"
#include "presentation/audio/AudioTest.h"
#include "presentation/audio/SoundSourceScheduled.h"

namespace quib {
namespace {

/// Its clips are noise, so that one missing or doubled sample would show.
class SoundSourceScheduledTest : public AudioTest {
protected:
    SoundSourceScheduledTest() {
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

    /// Frames of uneven length, as a player has them. Gives what is heard meanwhile.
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

    /// Where in `heard` the first sample of the first part lies, if all parts follow each other there.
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
    std::vector<float> heard = Listen(1.1);
    source->Reschedule();
    const std::vector<float> rest = Listen(2);
    heard.insert(heard.end(), rest.begin(), rest.end());
    EXPECT_EQ(Find(heard, {&a, &c, &a}), rate) << "b was to come";
}

TEST_F(SoundSourceScheduledTest, TrimsCutToTheSample) {
    SoundDef& music = Music({&Clip(c), &Clip(b)});
    music.items[0].startTrim = 0.1f;
    music.items[0].endTrim = 0.2f;
    const std::vector<float> middle(c.begin() + rate / 10, c.end() - rate / 5);
    Play(music);
    EXPECT_EQ(Find(Listen(3), {&middle, &b, &middle}), rate);
}

TEST_F(SoundSourceScheduledTest, TheBeatDecidesWhenItStarts) {
    SoundDef& music = Music({&Clip(a)});
    music.syncInterval = 2;
    Play(music);
    EXPECT_EQ(Find(Listen(3), {&a}), 2 * rate);
    Sound::Stop(target, &music);
    while (mixer.Now() < 5)
        world.RunFrame(0.1);
}

/// With silence as the next item, as when a battle ends.
TEST_F(SoundSourceScheduledTest, ItEndsWhenItsPlaylistDoes) {
    SoundDef& once = Music({&Clip(1)});
    once.continuous = false;
    once.items[0].endDelay = 0.5f;
    Play(once);
    RunSeconds(5);
    EXPECT_EQ(TakeEnds(), "over125 ");
}

TEST_F(SoundSourceScheduledTest, ANewPlayMayBeginWhileTheOldOneFades) {
    SoundDef& music = Music({&Clip(3, 50)});
    music.fadeOutDuration = 1;
    SoundSourceBase* source = Play(music);
    RunSeconds(1.5);
    world.time.SetScale(0);  // in a menu
    source->Stop();
    EXPECT_FALSE(Sound::IsPlaying(target, &music));
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_TRUE(Play(music));
    RunSeconds(2);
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
    EXPECT_GT(part(1.4, 1.6), 0.49f);
    EXPECT_LT(part(1.95, 2), 0.05f);
    EXPECT_LT(Steepest(heard), 0.008f);
}

}  // namespace
}  // namespace quib
