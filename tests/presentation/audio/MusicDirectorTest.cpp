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
    ListenOn(1.4);
    director.Change(&wild, false);
    director.Change(&wild, false);  // has no effect
    ListenOn(3);
    EXPECT_EQ(Find(heard, {&a, &a, &b, &b, &c, &b, &b, &c}), rate);
}

/// So that nobody has to wait a minute for the end of a loop. A bar takes half a second here.
TEST_F(MusicDirectorTest, MusicWithATempoGivesWayWhenABarEnds) {
    const std::vector<float> longNoise = Noise(6 * rate);
    const int bar = rate / 2;
    calm.mainItem.clip = &Clip(longNoise);
    calm.tempo = 240;
    calm.beats = 2;
    director.Change(&calm, false);
    ListenOn(2.2);
    director.Change(&wild, false);
    ListenOn(0.1);
    director.Change(&calm, false);  // changes its mind
    ListenOn(1.9);
    director.Change(&wild, false);
    ListenOn(3);
    const std::vector<float> before(longNoise.begin(), longNoise.begin() + 8 * bar + bar / 2);
    EXPECT_EQ(Find(heard, {&before}), rate) << "nothing was cut off when it was to stay after all";
    EXPECT_EQ(Find(heard, {&b, &b, &c}), rate + 9 * bar);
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
    EXPECT_NEAR(start, rate, 2000);
    EXPECT_EQ(Loudest({heard.begin() + rate * 6 / 10, heard.begin() + start}), 0);
    EXPECT_GT(Loudest({heard.begin(), heard.begin() + rate / 10}), 0.2f);
}

}  // namespace
}  // namespace quib
