/*
 * Checks when sprite clips start, end and give way to each other. The fixture makes a player and a
 * listener on separate objects, along with clips of a few frames each, and moves time on in steps
 * of one twelfth of a second, the length of a frame. The listener writes each ending into a log,
 * "+" for a completed clip and "-" for one cut short, and Take returns the log and empties it for
 * the next check. Further cases cover the idle clip, the queue, coroutines and objects that vanish
 * with their clip.
 */
#include "presentation/animation/SpriteAnimationPlayer.h"

#include "core/objects/Containers.h"
#include "engine/FileTest.h"
#include "engine/animation/Animator.h"

namespace quib {
namespace {

/// Logs which clips ended, and how.
class Listener : public Component {
public:
    SpriteAnimationPlayer::PlayConfig Config(bool loop = false) { return {.loop = loop, .onEnded = Note()}; }
    SpriteAnimationPlayer::OnClipEnded Note() { return {this, &Listener::ClipEnded}; }

    void ClipEnded(const SpriteClip* clip, bool completed) {
        heard += clip->Path().substr(0, clip->Path().find('.')) + (completed ? "+ " : "- ");
        // The clip is taken out of the field before Play is called, because Play can end other
        // clips and so call this method again. Otherwise the same clip would be started over and
        // over.
        if (thenPlay) player->Play(std::exchange(thenPlay, nullptr), Config());
        if (thenQueue) player->Queue(std::exchange(thenQueue, nullptr), Config());
    }
    void Stopped() { heard += "stopped "; }
    // Waits for the given routine and then logs it, so a test can see both that the waiting ended
    // and in which frame.
    Routine Await(Routine play) {
        co_await std::move(play);
        heard += "awaited ";
    }
    std::string Take() { return std::exchange(heard, ""); }

    std::string heard;
    Ref<SpriteAnimationPlayer> player;
    Ref<SpriteClip> thenPlay, thenQueue;

    BOOST_DESCRIBE_CLASS(Listener, (Component), (), (), ())
};
REGISTER_COMPONENT(Listener)

/// Plays a clip as soon as it is enabled.
class Eager : public Component {
protected:
    void OnEnabled() override { Get<SpriteAnimationPlayer>()->PlayIdle(clip); }

private:
    Ref<SpriteClip> clip;
    BOOST_DESCRIBE_CLASS(Eager, (Component), (), (), (clip))
};
REGISTER_COMPONENT(Eager)

class SpriteAnimationPlayerTest : public FileTest {
protected:
    // The player and the listener are initialised where they are declared below, so both exist
    // when this body connects them.
    SpriteAnimationPlayerTest() {
        listener.player = &player;
        player.OnStopped.Subscribe(&listener, &Listener::Stopped);
    }

    // Writes the clip to a file and loads it from there, so that objects described in other files
    // can refer to it by name.
    Ref<SpriteClip> Clip(const std::string& name, int frames) {
        Write(name + ".json", R"({"class": "SpriteClip", "frames": )" + std::to_string(frames) + "}");
        return Assets::Get<SpriteClip>(name + ".json");
    }
    void RunTwelfths(int count) {
        for (int i = 0; i < count; ++i)
            world.RunFrame(1.0 / 12);
    }
    double TimeOf(const Ref<SpriteClip>& clip) { return player.Get<Animator>()->StateOf(*clip).Time(); }

    SpriteAnimationPlayer& player = Make<SpriteAnimationPlayer>("hero");
    Listener& listener = Make<Listener>("listener");
    Ref<SpriteClip> idle = Clip("idle", 8);
    Ref<SpriteClip> walk = Clip("walk", 4);
    Ref<SpriteClip> strike = Clip("strike", 3);
};

TEST_F(SpriteAnimationPlayerTest, AClipEndsWhenItsLastFrameShowsAndTheIdleClipFollows) {
    player.PlayIdle(idle);
    player.Play(Clip("leap", 12), listener.Config());
    // A clip ends when its last frame appears, not when that frame is over: 12 frames take 11
    // steps.
    RunTwelfths(10);
    EXPECT_EQ(listener.Take(), "");
    RunTwelfths(1);
    EXPECT_EQ(listener.Take(), "leap+ ");
    EXPECT_TRUE(player.IsPlaying(idle));
    EXPECT_EQ(TimeOf(idle), 0);
}

TEST_F(SpriteAnimationPlayerTest, QueuedClipsFollowEachOtherAndThenItStops) {
    player.Play(walk, true);
    // The loop of 4 frames is one step into its second pass, which ends after 8 steps. Strike
    // therefore starts after 3 more, ends 2 steps later, and the second walk ends 3 steps after
    // that.
    RunTwelfths(5);
    player.Queue(strike, listener.Config());  // the loop first finishes its pass
    player.Queue(walk, listener.Config());
    EXPECT_TRUE(player.IsPlaying(walk));
    EXPECT_FALSE(player.IsPlaying(strike));
    // The second argument makes clips that are still waiting count as well.
    EXPECT_TRUE(player.IsPlaying(strike, true));
    RunTwelfths(2);
    EXPECT_TRUE(player.IsPlaying(walk));
    RunTwelfths(1);
    EXPECT_TRUE(player.IsPlaying(strike));
    RunTwelfths(2);
    EXPECT_EQ(listener.Take(), "strike+ ");
    RunTwelfths(3);
    EXPECT_EQ(listener.Take(), "walk+ stopped ");
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(SpriteAnimationPlayerTest, ANewClipEndsAllThatWaitsAndThenTheOneThatPlays) {
    player.Play(idle, listener.Config());
    player.Queue(walk, listener.Config());
    player.Queue(strike, listener.Config());
    player.Play(Clip("death", 6), listener.Config());
    // Waiting clips end first, in the order of the queue, and the playing one last. Death has only
    // begun, so it isn't in the log.
    EXPECT_EQ(listener.Take(), "walk- strike- idle- ");
}

TEST_F(SpriteAnimationPlayerTest, TheSameClipAgainStartsAnewAndEndsForBoth) {
    player.Play(idle, listener.Config());
    RunTwelfths(3);
    // Resuming keeps the time, 3 / 12 = 0.25, and adds a second listener to the same play. Playing
    // it without resume goes back to 0 but keeps both listeners, so the end is logged twice after
    // 7 more steps.
    player.Play(idle, {.resume = true, .onEnded = listener.Note()});
    EXPECT_NEAR(TimeOf(idle), 0.25, 1e-6);
    player.Play(idle);
    EXPECT_EQ(TimeOf(idle), 0);
    RunTwelfths(7);
    EXPECT_EQ(listener.Take(), "idle+ idle+ stopped ");
}

TEST_F(SpriteAnimationPlayerTest, StoppingAClipLetsTheNextOnePlayAndStoppingAllDoesNot) {
    player.PlayIdle(idle);
    player.Play(walk, listener.Config(true));
    player.Queue(strike, listener.Config());
    player.Queue(walk, listener.Config());
    // Ends this clip wherever it is, both the playing loop and the one waiting behind strike.
    player.Stop(walk);
    EXPECT_EQ(listener.Take(), "walk- walk- ");
    EXPECT_TRUE(player.IsPlaying(strike));
    player.Stop();
    EXPECT_EQ(listener.Take(), "strike- stopped ");
    // The idle clip doesn't count as playing here, though it remains set as the idle one.
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_TRUE(player.IsIdle(idle));
}

TEST_F(SpriteAnimationPlayerTest, AListenerMayChooseTheNextClip) {
    player.PlayIdle(idle);
    player.Play(strike, listener.Config());
    listener.thenPlay = strike;  // the same clip, but a new play with its own end
    RunTwelfths(2);
    EXPECT_EQ(listener.Take(), "strike+ ");
    EXPECT_TRUE(player.IsPlaying(strike));
    // A clip queued by the listener starts as soon as strike has ended, ahead of the idle clip.
    listener.thenQueue = walk;
    RunTwelfths(2);
    EXPECT_EQ(listener.Take(), "strike+ ");
    EXPECT_TRUE(player.IsPlaying(walk)) << "it has to wait for the idle clip";

    // A clip started by the listener of a replaced clip is newer than the replacement, and wins.
    listener.thenPlay = strike;
    player.Play(idle, listener.Config());
    EXPECT_EQ(listener.Take(), "walk- idle- ");
    EXPECT_TRUE(player.IsPlaying(strike));
}

TEST_F(SpriteAnimationPlayerTest, AwaitingAClipEndsEvenIfItIsReplacedOrDisabled) {
    auto await = [&] { listener.Start(listener.Await(player.PlayCoroutine(strike, listener.Config()))); };
    await();
    RunTwelfths(2);
    EXPECT_EQ(listener.Take(), "strike+ stopped ");
    // The waiting routine goes on one frame after the clip has ended, so "awaited" is missing from
    // the log until now.
    RunTwelfths(1);
    EXPECT_EQ(listener.Take(), "awaited ");

    await();
    player.Play(walk, true);
    RunTwelfths(1);
    EXPECT_EQ(listener.Take(), "strike- awaited ");

    // Strike waits behind an endless loop, so only disabling the player can end the wait. The
    // listener sits on another object, and its routine goes on running.
    listener.Start(listener.Await(player.QueueCoroutine(strike)));
    player.Owner().SetActive(false);
    RunTwelfths(1);
    EXPECT_EQ(listener.Take(), "awaited ");

    await();  // nothing is playing now
    RunTwelfths(1);
    EXPECT_EQ(listener.Take(), "awaited ");
}

TEST_F(SpriteAnimationPlayerTest, AnObjectCanDisappearWithItsClip) {
    Write("puff.json", R"({"name": "puff", "components": [
        {"class": "SpriteAnimationPlayer", "playWhenEnabled": "strike.json", "destroyOnStop": true}]})");
    Ref<Object> puff = &Containers::InstantiateAt(*Assets::Get<Object>("puff.json"), {0, 0, 0});
    RunTwelfths(1);
    EXPECT_TRUE(puff);
    // Strike has 3 frames and so ends at the second step, which destroys the object and empties
    // the reference.
    RunTwelfths(1);
    EXPECT_FALSE(puff);
}

TEST_F(SpriteAnimationPlayerTest, ItIsReadyBeforeItsNeighboursWakeUp) {
    // Eager is listed before the player and asks it for a clip as soon as it is enabled, so the
    // player has to work before its own turn comes.
    Write("hero.json", R"({"name": "hero", "components": [
        {"class": "Eager", "clip": "walk.json"}, {"class": "SpriteAnimationPlayer"}]})");
    Object& hero = Containers::InstantiateAt(*Assets::Get<Object>("hero.json"), {0, 0, 0});
    EXPECT_TRUE(hero.Get<SpriteAnimationPlayer>()->IsPlaying(walk));
}

}  // namespace
}  // namespace quib
