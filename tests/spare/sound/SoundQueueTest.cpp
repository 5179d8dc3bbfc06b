/*
 * Tests a queue that plays one sound at a time with at most one waiting, and a collection that
 * finds sounds by name. A queued sound may carry a minimum time for which it holds its place, and
 * the latest request replaces the one that waits. The long clips of 9 seconds show that a change
 * comes from the queue and not from a clip's end.
 */
#include "spare/sound/SoundQueue.h"

#include "presentation/audio/AudioTest.h"
#include "presentation/audio/SoundSourceBasic.h"
#include "spare/sound/SoundCollection.h"

namespace quib {
namespace {

class SoundQueueTest : public AudioTest {
protected:
    bool Plays(const SoundDef& sound) { return Sound::IsPlaying(target, &sound); }

    SoundDef& first = Define({&Clip(9)});
    SoundDef& second = Define({&Clip(9)});
    SoundDef& third = Define({&Clip(1)});
    SoundQueue& queue = SoundQueue::GlobalQueue("hints");
};

TEST_F(SoundQueueTest, TheLatestOneWaitsUntilTheFirstWasHeard) {
    EXPECT_EQ(&SoundQueue::GlobalQueue("hints"), &queue);
    // Queue names are told apart by case, unlike the sound names in a collection.
    EXPECT_NE(&SoundQueue::GlobalQueue("Hints"), &queue);
    queue.QueueSound(&target, first, 2);
    RunSeconds(0.5);
    queue.QueueSound(&target, second);
    // This pushes second out of the waiting place. It starts once first has had its 2 seconds: not
    // yet at 0.5 + 1.4 = 1.9, but at 2.1.
    queue.QueueSound(&target, third);
    EXPECT_FALSE(queue.IsPlayingOrQueued(&target, second));
    RunSeconds(1.4);
    EXPECT_TRUE(Plays(first));
    RunSeconds(0.2);
    EXPECT_FALSE(Plays(first));
    EXPECT_TRUE(Plays(third));

    // third was queued without a minimum time, so it gives way immediately.
    queue.QueueSound(&target, second, 1);
    EXPECT_TRUE(Plays(second)) << "within the same call";
    queue.QueueSound(&target, first);
    // Asking for the playing sound again also drops first from the waiting place, so nothing
    // replaces second after its 1 second.
    queue.QueueSound(&target, second);
    queue.RetireSound(&target, first);
    RunSeconds(2);
    EXPECT_TRUE(Plays(second)) << "it is wanted again";
}

TEST_F(SoundQueueTest, OneFollowsWhenTheOtherHasEnded) {
    // The clip lasts 1 second, so its end frees the queue long before the minimum of 5.
    queue.QueueSound(nullptr, third, 5);
    queue.QueueSound(&target, second);
    EXPECT_TRUE(queue.IsPlayingOrQueued(nullptr, third));
    // Without a speaker the queue itself serves as one, so the source is looked up there.
    const SoundSourceBase* source = Sound::GetPlayingSource(queue, &third);
    EXPECT_TRUE(source->isKeptAcrossSceneLoads);
    RunSeconds(1.2);
    EXPECT_FALSE(source->isKeptAcrossSceneLoads);
    EXPECT_FALSE(queue.IsPlayingOrQueued(nullptr, third));
    EXPECT_TRUE(Plays(second));
    queue.RetireSound(&target, second, 0.5f);
    EXPECT_FALSE(queue.IsPlayingOrQueued(&target, second));
    EXPECT_TRUE(Plays(second)) << "it fades";
    RunSeconds(0.6);
    EXPECT_FALSE(Plays(second));
}

TEST_F(SoundQueueTest, AnotherSpeakerTakesOverASoundThatMayPlayOnlyOnce) {
    Object& object = Object::Create("source");
    // The object is switched off before the source is added, so the template doesn't become active
    // itself.
    object.SetActive(false);
    auto& original = object.Add<SoundSourceBasic>();
    original.maxSameSoundPlaying = 1;
    first.sourceTemplate = &original;
    Component& other = Make<AudioOutput>("other");
    queue.QueueSound(&target, first, 0.5f);
    // One instance is allowed, so the sound moves to the new speaker after the 0.5 seconds instead
    // of playing on both.
    queue.QueueSound(&other, first);
    RunSeconds(1);
    EXPECT_FALSE(Plays(first));
    EXPECT_TRUE(Sound::IsPlaying(other, &first));
}

TEST_F(SoundQueueTest, ACollectionKnowsWhatItHasStarted) {
    const auto name = [&](Object& object, const char* soundName, SoundDef& def) {
        object.Add<Sound>([&](Sound& sound) {
            sound.soundName = soundName;
            sound.sound = &def;
        });
    };
    // The names differ only in case and share one entry, which the child's sound wins because it
    // comes later.
    name(target.Owner(), "Growl", first);
    name(Object::Create("mouth", &target.Owner()), "growl", second);
    SoundCollection sounds(target);
    EXPECT_EQ(sounds.AllSounds().size(), 1);
    EXPECT_TRUE(sounds.Play("GROWL"));
    EXPECT_TRUE(Plays(second)) << "the later one";
    EXPECT_TRUE(sounds.IsPlaying("growl"));
    // second is still playing from the call above, so under this setting a further start is
    // refused.
    second.concurrency = SoundConcurrency::IgnoreLatter;
    EXPECT_FALSE(sounds.Play("growl"));
    EXPECT_FALSE(sounds.Play("purr"));
    Sound::Play(target, &first);
    sounds.StopAll();
    EXPECT_FALSE(sounds.IsPlaying("growl"));
    EXPECT_TRUE(Plays(first)) << "that was somebody else";

    EXPECT_TRUE(sounds.Play("growl"));
    target.Owner().Find("mouth")->SetActive(false);
    // With the child inactive the name now leads to first, but the collection must still remember
    // that it started second in order to stop it.
    sounds.Refresh();
    EXPECT_EQ(sounds.GetSound("growl")->sound, &first);
    sounds.StopAll();
    EXPECT_FALSE(Plays(second)) << "its name is lost, but it still played";
}

}  // namespace
}  // namespace quib
