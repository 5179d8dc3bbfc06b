/*
 * Checks the sounds that belong to effects: when and where Dovarozuv starts them, how animation
 * clips start and stop them by name, and how slow motion changes the mix while it lasts. Sounds
 * are followed through their playing count and source, snapshots through the measured level, where
 * "quiet" lowers the group to -20. The steps within a test build on each other, as sounds and
 * snapshots stay in force until they end or are reset.
 */
#include "engine/animation/ClipCall.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/audio/AudioTest.h"
#include "presentation/effects/AnimationEvents.h"
#include "presentation/effects/Dovarozuv.h"
#include "presentation/effects/SlowMotionEffect.h"

namespace quib {
namespace {

class EffectSoundsTest : public AudioTest {
protected:
    EffectSoundsTest() { quiet.levels = {{&group, -20.0f}}; }

    AudioSnapshot quiet;
};

TEST_F(EffectSoundsTest, ASoundComesInItsTimeAndPlace) {
    SoundDef& sound = Define({&Clip(0.2), &Clip(0.2)});
    Effect effect;
    effect.sound = &sound;
    // The sound has to start before the impact, so it begins at once and the impact follows 0.1 s
    // later.
    effect.soundDelay = -0.1f;
    EXPECT_FLOAT_EQ(Dovarozuv::Perform(effect, target).lead, 0.1f);
    EXPECT_TRUE(Sound::IsPlaying(target, &sound));
    // Lets the first clip of 0.2 s run out, so that the count below starts from 0.
    RunSeconds(0.5);

    effect.soundDelay = 0.1f;
    const EffectTiming timing = Dovarozuv::Perform(effect, EffectTarget::From(target, glm::vec3(1, 2, 3)));
    EXPECT_EQ(timing.lead, 0);
    // The end is the moment at which the sound starts; the 0.2 s of its clip are not added.
    EXPECT_FLOAT_EQ(timing.end, 0.1f);
    EXPECT_EQ(sound.playingCount, 0);
    // Just after the start at 0.1 s and well before the clip ends at 0.3 s.
    RunSeconds(0.12);
    const SoundSourceBase* source = Sound::GetPlayingSource(target, &sound);
    ASSERT_TRUE(source);
    EXPECT_EQ(source->Owner().transform.WorldPosition(), glm::vec3(1, 2, 3));
    EXPECT_EQ(*source->PlayingItem(), sound.items[1]) << "late sounds take their turn, too";

    sound.items.clear();
    EXPECT_EQ(Dovarozuv::Perform(effect, target).end, 0) << "what can't be heard takes no time";
}

TEST_F(EffectSoundsTest, ASoundIsHeardAlsoWhenItsTargetHasGone) {
    for (const bool isDestroyed : {false, true}) {
        SoundDef& sound = Define({&Clip(0.2)});
        Effect effect;
        effect.sound = &sound;
        effect.soundDelay = 0.1f;
        auto& monster = Make<Sound>("monster");
        Dovarozuv::Perform(effect, monster);
        if (isDestroyed)
            monster.Owner().Destroy();
        else
            monster.Owner().SetActive(false);
        // The sound has then been playing for about 0.06 of its 0.2 s. After 0.3 s more it must be
        // over, whichever way the target went.
        RunSeconds(0.16);
        EXPECT_EQ(sound.playingCount, 1);
        RunSeconds(0.3);
        EXPECT_EQ(sound.playingCount, 0);
    }
}

TEST_F(EffectSoundsTest, ClipsSetOffSoundsAndSnapshots) {
    Object& figure = target.Owner();
    figure.Add<AnimationEvents>();
    // A clip of 60 s plays through the whole test, so the level changes only through the calls
    // below.
    SoundDef& sound = Define({&Clip(60)});
    Hear(0);
    CallOnComponents(figure, "TriggerSound", {0, "", &sound});
    EXPECT_EQ(LevelAfter(0.1), 0);
    CallOnComponents(figure, "TriggerSnapshot", {0, "", &quiet});
    EXPECT_EQ(LevelAfter(1), -20);
    CallOnComponents(figure, "ResetSnapshot", {});
    EXPECT_EQ(LevelAfter(1), 0);
    CallOnComponents(figure, "StopSound", {0, "", &sound});
    // Minus infinity is the level of complete silence.
    EXPECT_EQ(LevelAfter(0.2), -std::numeric_limits<float>::infinity());
    CallOnComponents(figure, "TriggerSound", {});
}

TEST_F(EffectSoundsTest, SlowMotionSoundsDifferentAsLongAsItLasts) {
    Hear(0);
    Play(Define({&Clip(60)}));
    SlowMotionEffect slow;
    slow.snapshot = &quiet;
    slow.unscaledDuration = 1;
    slow.unscaledFadeIn = slow.unscaledFadeOut = 0.2f;
    slow.Trigger(EffectTarget::From(target));
    EXPECT_EQ(LevelAfter(0.5), -20);
    // The two waits add up to 1.7 s, more than the duration of 1 s and both fades of 0.2 s
    // together.
    EXPECT_EQ(LevelAfter(1.2), 0);

    AudioSnapshot menu;
    menu.levels = {{&group, -10.0f}};
    slow.Trigger(EffectTarget::From(target));
    // The menu's snapshot comes after that of the slow motion, whose end must then leave it alone
    // instead of resetting it.
    AudioManager::Instance()->TransitionToSnapshot(target, &menu);
    EXPECT_EQ(LevelAfter(2), -10) << "the menu is still open";
    AudioManager::Instance()->ResetSnapshot(target);

    slow.Trigger(EffectTarget::From(target));
    EXPECT_EQ(LevelAfter(0.5), -20);
    // Happens in the middle of the slow motion; its snapshot must be given back although the
    // sequencer can no longer play it to its end.
    Dovarozuv::Instance()->Owner().Destroy();  // as when its scene is unloaded
    EXPECT_EQ(LevelAfter(1), 0);
}

}  // namespace
}  // namespace quib
