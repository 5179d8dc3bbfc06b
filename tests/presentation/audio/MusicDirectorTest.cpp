/*
 * Listens to what the director plays and searches the recording for the noise clips, sample by
 * sample. Calm music loops a; wild music plays b twice and then c. Tests call Change() between
 * stretches of ListenOn(), which all add to one recording, so that a seam across two stretches is
 * found as well.
 */
#include "presentation/audio/MusicDirector.h"

#include "presentation/audio/MusicTest.h"

namespace quib {
namespace {

class MusicDirectorTest : public MusicTest {
protected:
    MusicDirectorTest() {
        calm.mainItem.clip = &Clip(a);
        wild.mainItem.clip = &Clip(b);
        wild.breakItem.clip = &Clip(c);
        // Both ends of the range are 2, so the break comes after exactly two rounds: b b c b b c.
        wild.breakAfter = {2, 2};
    }

    /// Appends to what was heard before.
    void ListenOn(double seconds) {
        const std::vector<float> more = Listen(seconds);
        heard.insert(heard.end(), more.begin(), more.end());
    }

    MusicItem calm, wild;
    MusicDirector& director = Object::Create("battle").Add<MusicDirector>([&](MusicDirector& made) {
        made.mixerGroup = &group;
        made.sourceTemplate = original;
        made.fadeOut = 0.5f;
    });
    std::vector<float> heard;
};

TEST_F(MusicDirectorTest, CalmMusicBecomesWildWhereItsLoopEnds) {
    director.Change(&calm, false);
    // Music begins one second after the request. At 44100 samples per second a lasts 0.28 s, so
    // 1.4 s falls into its second round, and b has to wait for the end of that round.
    ListenOn(1.4);
    director.Change(&wild, false);
    director.Change(&wild, false);  // has no effect
    ListenOn(3);
    EXPECT_EQ(Find(heard, {&a, &a, &b, &b, &c, &b, &b, &c}), rate);
}

TEST_F(MusicDirectorTest, ItEndsInSilenceWhenThePresentLoopIsOver) {
    director.Change(&calm, false);
    ListenOn(1.4);
    director.Change(nullptr, false);
    ListenOn(1);
    const std::vector<float> silence(rate / 2);
    EXPECT_EQ(Find(heard, {&a, &a, &silence}), rate);
}

TEST_F(MusicDirectorTest, TheSameMusicPlaysAgainAfterItWasStopped) {
    director.Change(&calm, false);
    RunSeconds(1.5);
    director.Stop();
    // Without the Stop() before it, asking for the music that is already playing would change
    // nothing.
    director.Change(&calm, false);  // the level restarts
    heard = Listen(3);
    EXPECT_GT(Find(heard, {&a, &a}), 0);
}

TEST_F(MusicDirectorTest, AnImmediateChangeFadesTheOldMusicOutBeforeTheNewOneBegins) {
    director.Change(&calm, false);
    ListenOn(1.5);
    heard.clear();
    director.Change(&wild, true);
    ListenOn(3);
    const int start = Find(heard, {&b, &b, &c, &b});
    // The new music starts about a second after the change. The tolerance is the length of the
    // longest frame that Listen() runs.
    EXPECT_NEAR(start, rate, 2000);
    // The fade of 0.5 s is over by 0.6 s, and from there to the new start nothing may sound.
    EXPECT_EQ(Loudest({heard.begin() + rate * 6 / 10, heard.begin() + start}), 0);
    EXPECT_GT(Loudest({heard.begin(), heard.begin() + rate / 10}), 0.2f);
}

}  // namespace
}  // namespace quib
