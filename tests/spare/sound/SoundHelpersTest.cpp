/*
 * Tests helpers around sounds: removing an object when its sound ends, keeping one object at the
 * place of another, and comparing sound definitions. The clips are short, and RunSeconds or
 * RunFrames lets the helpers act between the checks.
 */
#include "presentation/audio/AudioTest.h"
#include "spare/sound/DestroyOnAudioStop.h"
#include "spare/sound/FollowTransform.h"
#include "spare/sound/SoundComparison.h"

namespace quib {
namespace {

using SoundHelpersTest = AudioTest;

TEST_F(SoundHelpersTest, AnObjectCanLastAsLongAsItsSound) {
    auto& output = Make<AudioOutput>("bell");
    Ref<Object> bell = &output.Owner();
    output.SetClip(&Clip(0.5));
    output.Play();
    bell->Add<DestroyOnAudioStop>();
    // The pause outlasts the 0.5 second clip, but paused time doesn't count. After it the bell
    // lives at 0.4 seconds of sound and is gone at 0.6.
    mixer.SetPaused(true);
    RunSeconds(1);
    mixer.SetPaused(false);
    RunSeconds(0.4);
    EXPECT_TRUE(bell);
    RunSeconds(0.2);
    EXPECT_FALSE(bell);
}

TEST_F(SoundHelpersTest, AnObjectStaysOnAnotherUntilThatGoes) {
    struct Mourner : Tracked {
        void Lost() { ++losses; }
        int losses = 0;
    } mourner;
    auto& following = world.Part<FollowTransform>();
    Object& mark = Object::Create("mark");
    Object& hero = Object::Create("hero");
    Object& other = Object::Create("other");
    following.Start(mark, hero, {0, 2, 0}, &mourner, &Mourner::Lost);
    following.Start(other, hero);
    hero.transform.SetLocalPosition({5, 1, 0});
    // The offset turns with the hero: {0, 2} rotated by 90 degrees is {-2, 0}, so mark lands at x
    // = 5 - 2 = 3.
    hero.transform.SetLocalAngle(90);
    RunFrames(1);
    EXPECT_NEAR(mark.transform.WorldPosition().x, 3, 1e-5);
    EXPECT_EQ(other.transform.WorldPosition().x, 5);
    following.Stop(other, hero);
    hero.transform.SetLocalPosition({7, 1, 0});
    RunFrames(1);
    EXPECT_EQ(other.transform.WorldPosition().x, 5);
    // Only mark still follows, so its callback comes once, even over several frames.
    hero.Destroy();
    RunFrames(3);
    EXPECT_EQ(mourner.losses, 1);
}

TEST_F(SoundHelpersTest, SoundsAreEqualIfTheirSettingsAre) {
    AudioClip& clip = Clip(0.1);
    SoundDef& one = Define({&clip});
    SoundDef& other = Define({&clip});
    Play(one);
    EXPECT_TRUE(Equals(one, other)) << "even if only one has been played";
    EXPECT_TRUE(Unchanged(one.items[0]));
    one.items[0].endTrim = 0.05f;
    EXPECT_FALSE(Equals(one, other));
    EXPECT_FALSE(Unchanged(one.items[0]));
    // The same trim on both sides makes them equal again, so the values count and not whether they
    // were edited.
    other.items[0].endTrim = 0.05f;
    EXPECT_TRUE(Equals(one, other));
    other.mixerGroup = nullptr;
    EXPECT_FALSE(Equals(one, other));
}

}  // namespace
}  // namespace quib
