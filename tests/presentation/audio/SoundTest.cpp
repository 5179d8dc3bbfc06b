/*
 * Follows sounds from Play() to their end: how they end, which source carries them, and what
 * limits, names and destroyed objects do to them. Sources come from a pool, sit as children on the
 * target's object while they play and go back afterwards. Ends are read with TakeEnds(): "over"
 * for a sound that ran out, "stopped" for a requested stop, "cut" for one whose object was
 * switched off or destroyed, each with a number of frames.
 */
#include "core/objects/ObjectExtensions.h"
#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"
#include "presentation/audio/AudioTest.h"
#include "presentation/audio/SoundPool.h"

namespace quib {
namespace {

// The unnamed namespace keeps this class apart from the SoundTest that AudioTest derives from.
class SoundTest : public AudioTest {
protected:
    SoundDef& sound = Define({&Clip(0.5)});
};

TEST_F(SoundTest, EveryPlayEndsOnceAndSaysHow) {
    Play(sound);
    RunSeconds(1);
    EXPECT_EQ(TakeEnds(), "over25 ");

    // Without a fade the end is reported within Stop() itself, hence 0 frames. With a fade of 0.2
    // s it comes 10 frames later, and until then the sound counts as playing.
    Play(sound)->Stop();
    EXPECT_EQ(TakeEnds(), "stopped0 ");

    sound.fadeOutDuration = 0.2f;
    Play(sound)->Stop();
    RunFrames(9);
    EXPECT_TRUE(Sound::IsPlaying(target, &sound));
    RunSeconds(1);
    EXPECT_EQ(TakeEnds(), "stopped10 ");

    Play(sound);
    target.Owner().SetActive(false);
    // Switching the object off ends the play at once, in spite of the fade that is set.
    EXPECT_EQ(TakeEnds(), "cut0 ");
    EXPECT_FALSE(Play(sound)) << "on an object that is switched off";
    target.Owner().SetActive(true);

    // A clip without samples still gets a source. Its end is reported one frame later, so the
    // caller has time to subscribe to it.
    AudioClip broken;
    Play(Define({&broken}));
    EXPECT_EQ(TakeEnds(), "") << "nobody hears of an end within the call";
    RunSeconds(1);
    EXPECT_EQ(TakeEnds(), "over1 ");

    Play(sound);
    target.Owner().Destroy();
    RunSeconds(1);
    // Destroy() takes effect in the next frame, hence 1 and not 0.
    EXPECT_EQ(TakeEnds(), "cut1 ");
    // However a play ends, it has to be taken off this count, or a limit on equal sounds would
    // block later plays.
    EXPECT_EQ(sound.playingCount, 0);
}

TEST_F(SoundTest, AListenerToAnEndMayPlayTheNextSoundOnTheSameSource) {
    struct Again : Tracked {
        void Finished(SoundSourceBase* source, const FinishedPlayingArgs&) {
            // Leaves the source unused after the third end, so that the pool can take it back.
            if (++ends == 3) return;
            source->Play(*sound, sound->GetPlaylist());
            // An end also ends the subscriptions, so each play needs a new one. If the old one
            // survived, the listener would be called twice and the counts below would be too high.
            source->FinishedPlaying.Subscribe(this, &Again::Finished);
        }
        SoundDef* sound;
        int ends = 0;
    } again;
    again.sound = &sound;
    Play(sound)->FinishedPlaying.Subscribe(&again, &Again::Finished);
    RunSeconds(1.2);
    // The sound lasts 0.5 s, so the ends come at 0.5, 1 and 1.5 s.
    EXPECT_EQ(again.ends, 2);
    EXPECT_TRUE(Sound::IsPlaying(target, &sound)) << "its pool leaves it alone";
    RunSeconds(1);
    EXPECT_EQ(again.ends, 3);
    EXPECT_TRUE(target.Owner().Children().empty());
}

TEST_F(SoundTest, SourcesAreUsedAgain) {
    SoundSourceBase* first = Play(sound);
    RunSeconds(1);
    Play(sound);
    SoundSourceBase* second = Play(sound);
    // The source that is free again is taken before a new one is made.
    EXPECT_TRUE(target.Owner().Children().front()->Get<SoundSourceBase>() == first);
    EXPECT_NE(first, second);
    // Takes the sources on this object with it. The pool must not hand them out afterwards.
    target.Owner().DestroyNow();
    RunSeconds(1);
    Component& other = Make<AudioOutput>("other");
    EXPECT_TRUE(Sound::Play(other, &sound)) << "though those of the pool have gone with the target";
}

TEST_F(SoundTest, ATemplateLimitsEachOfItsSounds) {
    SoundDef& other = Define({&Clip(0.5)});
    auto& original = SoundPool::Current().DefaultTemplate();
    // Counted for each sound separately, so `other` may still play in the same frame.
    original.maxPlaysPerFrame = 1;
    EXPECT_TRUE(Play(sound));
    EXPECT_FALSE(Play(sound));
    EXPECT_TRUE(Play(other));
    RunFrames(1);
    EXPECT_TRUE(Play(sound));
    // Zero lifts the limit. Two plays of the sound are running by now; the third is allowed and
    // the fourth refused, even on another target.
    original.maxPlaysPerFrame = 0;
    original.maxSameSoundPlaying = 3;
    EXPECT_TRUE(Play(sound));
    EXPECT_FALSE(Sound::Play(Make<AudioOutput>("elsewhere"), &sound));
    RunSeconds(1);
    EXPECT_TRUE(Play(sound));
}

TEST_F(SoundTest, ASecondPlayOnTheSameTargetFollowsTheRuleOfItsSound) {
    sound.concurrency = SoundConcurrency::IgnoreLatter;
    sound.items[0].startDelay = 0.1f;
    EXPECT_TRUE(Play(sound));
    EXPECT_FALSE(Play(sound)) << "also while the first one waits";
    EXPECT_TRUE(Sound::Play(Make<AudioOutput>("elsewhere"), &sound));
    sound.concurrency = SoundConcurrency::StopFormer;
    EXPECT_TRUE(Play(sound));
    // The former play has ended within the call, before the new one is a frame old.
    EXPECT_EQ(TakeEnds(), "stopped0 ");
}

TEST_F(SoundTest, SoundsAreFoundByTheirNames) {
    auto name = [&](Object& object, const char* names, SoundDef& named) -> Sound& {
        return object.Add<Sound>([&](Sound& component) {
            component.soundName = names;
            component.sound = &named;
        });
    };
    SoundDef& childs = Define({});
    // Names are separated by commas, with or without a space. Both objects have a "roar", and the
    // search from the target prefers its own to the child's.
    name(target.Owner(), "growl, Roar,hiss", sound);
    Object& child = Object::Create("child", &target.Owner());
    Sound& purr = name(child, "purr,roar", childs);
    for (const char* known : {"growl", "ROAR", "Hiss"})
        EXPECT_EQ(Sound::FindSound(target, known), &sound) << known;
    EXPECT_EQ(Sound::FindSound(target, "purr"), &childs);
    // Part of a name doesn't match, neither its beginning nor its end, and the list as a whole
    // isn't a name either.
    for (const char* unknown : {"", "gro", "growl, Roar", "ss"})
        EXPECT_EQ(Sound::FindSound(target, unknown), nullptr) << unknown;
    purr.SetEnabled(false);
    EXPECT_EQ(Sound::FindSound(target, "purr"), nullptr);
}

TEST_F(SoundTest, AComponentPlaysItsOwnSoundHereOrElsewhere) {
    auto& bell = Make<AudioOutput>("tower").Owner().Add<Sound>([&](Sound& component) {
        component.soundName = "bell";
        component.sound = &sound;
    });
    bell.Owner().transform.SetLocalPosition({3, 0, 0});
    EXPECT_EQ(bell.Play()->Owner().transform.WorldPosition(), glm::vec3(3, 0, 0));
    // The sound belongs to the bell but plays on the target, at the position given. The source's
    // name tells both.
    const SoundSourceBase* far = bell.Play(target, {0, 7, 0});
    EXPECT_EQ(far->Owner().transform.WorldPosition(), glm::vec3(0, 7, 0));
    EXPECT_EQ(far->Owner().Name(), "bell playing on target");
    // Without an argument this concerns the bell's own object alone, so the play on the target
    // goes on.
    bell.Stop();
    EXPECT_FALSE(Sound::IsPlaying(bell, &sound));
    EXPECT_TRUE(Sound::IsPlaying(target, &sound));
    bell.Stop(target);
    EXPECT_FALSE(Sound::IsPlaying(target, &sound));
}

TEST_F(SoundTest, ASoundWhoseObjectIsHiddenDiesAwayInsteadOfBreakingOff) {
    Hear(0);
    Play(Define({&Clip(60)}));
    EXPECT_EQ(LevelAfter(0.1), 0);
    target.Owner().SetActive(false);
    RunFrames(1);
    // These 2000 samples are thrown away. The tone has to be audible even after them, and gone a
    // tenth of a second later.
    Hear(2000);
    EXPECT_GT(Loudest(Hear(1000)), 0.2f);
    EXPECT_EQ(LevelAfter(0.1), -std::numeric_limits<float>::infinity());
}

TEST_F(SoundTest, ASoundMayOutliveItsObjectAndItsScene) {
    SoundDef& lasting = Define({&Clip(0.5)});
    // With this off, the sound plays to its end although its object is gone. The other one fades
    // for 0.1 s, which is 5 frames.
    lasting.stopWhenDestroyed = false;
    sound.fadeOutDuration = 0.1f;

    Play(sound);
    Play(lasting);
    DestroyWithWarning(target.Owner());
    RunSeconds(1);
    EXPECT_EQ(TakeEnds(), "stopped5 over25 ");

    // The process number keeps test runs that share the temporary folder apart.
    const std::string folder = testing::TempDir() + "sounds" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // before the scene is loaded.
    std::ofstream(folder + "/room.json") << R"([{"name": "lamp", "components": [{"class": "Sound"}]}])";
    world.assets.SetFolder(folder);
    world.scenes.Load("room.json");
    RunFrames(1);
    Component& lamp = *world.scenes.FindObject("lamp")->Get<Sound>();
    // The sources have to survive the unloading of the scene, or these references would be empty
    // when they are asked below.
    Ref<SoundSourceBase> ending = Sound::Play(lamp, &sound);
    Ref<SoundSourceBase> staying = Sound::Play(lamp, &lasting);
    world.scenes.Unload("room.json");
    // Four frames lie within the fade of five, and four more lie beyond it.
    RunFrames(4);
    EXPECT_TRUE(ending->IsPlaying());
    RunFrames(4);
    EXPECT_FALSE(ending->IsPlaying());
    EXPECT_TRUE(staying->IsPlaying());
    RunSeconds(0.5);
    EXPECT_FALSE(staying->IsPlaying());
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace quib
