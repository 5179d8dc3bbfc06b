/*
 * Tests that a sound's source is put back after its end and handed out again, with its completion
 * event raised once per playing, whether the clip ran out or was stopped.
 */
#include "spare/sound/SoundSource.h"

#include "engine/TestListener.h"
#include "engine/sound/SoundTest.h"

namespace quib {
namespace {

class SoundSourceTest : public SoundTest {
protected:
    AudioClip clip{rate, {Sine(rate / 2, 441)}};
};

TEST_F(SoundSourceTest, SourcesAreUsedAgain) {
    EXPECT_EQ(Core::Sound().Play(nullptr), nullptr);
    Core::Sound sound{.clips = {&clip}, .randomVolume = 0.1f};
    Object& bell = Object::Create("bell");
    int ends = 0;
    Core::SoundSource* source = sound.Play(&bell, {1, 2, 0});
    const TestListener listener(source->OnComplete, [&] { ++ends; });
    EXPECT_EQ(source->Owner().Parent(), &bell);
    // The clip lasts half a second: the source is still busy at 0.4 and free at 0.6.
    RunSeconds(0.4);
    EXPECT_NE(sound.Play(&bell), source);
    EXPECT_TRUE(source->CurrentSound());
    RunSeconds(0.2);
    EXPECT_FALSE(source->CurrentSound());
    EXPECT_EQ(ends, 1);

    // The flag keeps the clip going, so 2 seconds later no further end has been counted.
    EXPECT_EQ(sound.Play(nullptr, {}, true), source);
    RunSeconds(2);
    EXPECT_EQ(ends, 1);
    source->Stop();
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(source->Owner().IsActive());
}

}  // namespace
}  // namespace quib
