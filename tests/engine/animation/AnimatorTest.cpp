/*
 * Checks clips, which are JSON files that change sprites and fields and call methods as time
 * passes. Each test writes its clips with the fixture, plays them on an animator and runs frames
 * of chosen lengths. A lamp component on the same object serves as the target: its fields are
 * moved by curves, and its methods write into a log that tests take and compare. Clips have 12
 * frames a second, and one that isn't looped is over when its last frame begins, so most expected
 * times are multiples of 1/12 s.
 */
#include "engine/animation/Animator.h"

#include "engine/FileTest.h"
#include "engine/animation/AnimatedField.h"
#include "engine/animation/ClipCall.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace engine {
namespace {

// A field within a field: clips can move "Lamp.glow.size", but not "Lamp.glow" as a whole.
struct Glow {
    float size = 1;
    BOOST_DESCRIBE_CLASS(Glow, (), (size), (), ())
};

/// Logs what clips set and call on it.
class Lamp : public Component, public AnimatedComponent {
public:
    // Empties the log, so that each check sees only what was called since the last one.
    std::string Take() { return std::exchange(heard, ""); }

    void Ring() { Say("ring"); }
    void Say(const std::string& text) { heard += (heard.empty() ? "" : " ") + text; }
    void Count(int number) { Say(std::to_string(number)); }
    void Show(Sprite* picture) { Say(picture ? picture->Path() : "none"); }
    // Lets a clip switch off its own animator in the middle of a frame.
    void StopClips() { Get<Animator>()->SetEnabled(false); }
    void OnAnimated() override { ++timesAnimated; }

    // The starting value differs from those in the clips, so going back to it can be told from
    // being moved.
    float brightness = 5;
    // A kind of field that curves can't move, for the test of mistakes.
    std::vector<float> lamps{1};
    int level = 1;
    bool isLit = false;
    glm::vec2 place{1, 2};
    Color color;
    Glow glow;
    int timesAnimated = 0;
    std::string heard;

    BOOST_DESCRIBE_CLASS(Lamp, (Component), (brightness, lamps, level, isLit, place, color, glow), (), ())
};
// A clip's "call" finds only methods registered here, while its curves find the fields described
// above.
REGISTER_COMPONENT(Lamp)
REGISTER_CLIP_CALL(Lamp, Ring)
REGISTER_CLIP_CALL(Lamp, Say)
REGISTER_CLIP_CALL(Lamp, Count)
REGISTER_CLIP_CALL(Lamp, Show)
REGISTER_CLIP_CALL(Lamp, StopClips)

class AnimatorTest : public FileTest {
protected:
    AnimatorTest() {
        for (const char* name : {"a.svg", "b.svg", "c.svg"})
            Write(name, R"(<svg viewBox="0 0 10 10"/>)");
    }

    // Writes a clip with these entries and loads it. Each gets a new file name, so that an asset
    // loaded before is not returned in its place. The numbers start at 1 in each test, which an
    // expected error message relies on.
    SpriteClip& Clip(const std::string& entries) {
        std::string name = "clip" + std::to_string(++clips) + ".json";
        Write(name, R"({"class": "SpriteClip", )" + entries + "}");
        return *Assets::Get<SpriteClip>(name);
    }

    /// Runs frames of 1/12 s, the length of a clip's frames.
    void RunTwelfths(int count) {
        for (int i = 0; i < count; ++i)
            world.RunFrame(1.0 / 12);
    }

    Animator& animator = Make<Animator>("house");
    Lamp& lamp = animator.Owner().Add<Lamp>();

private:
    int clips = 0;
};

TEST_F(AnimatorTest, PicturesFollowEachOtherAndTheLastOneStays) {
    auto& renderer = Make<SpriteRenderer>("picture", &animator.Owner());
    SpriteClip& clip = Clip(R"("sprites": ["a.svg", "b.svg", "c.svg"], "hold": 2)");
    // Three sprites held for 2 frames each make 6 frames, or 0.5 s.
    EXPECT_DOUBLE_EQ(clip.Length(), 0.5);
    ClipState& state = animator.Play(clip);
    std::string shown;
    for (int i = 0; i < 8; ++i) {
        // The first run already moves the clip to its second frame, so "a" is seen once and "b"
        // twice. Frame 5 is the last and begins with the fifth run, where the dots start.
        RunTwelfths(1);
        shown += renderer.sprite->Path()[0];
        if (state.IsOver()) shown += '.';
    }
    EXPECT_EQ(shown, "abbcc.c.c.c.");  // a clip is over when its last frame begins
}

class Waiter : public Component {
public:
    Routine Wait(float seconds) {
        co_await Wait::ForSeconds(seconds);
        isDone = true;
    }
    bool isDone = false;

    BOOST_DESCRIBE_CLASS(Waiter, (Component), (), (), ())
};
REGISTER_COMPONENT(Waiter)

/// Code can wait for a clip or for its length, and both must take equally long.
TEST_F(AnimatorTest, AClipEndsInTheSameFrameAsAWaitOfThatLength) {
    // Most of these speeds give times that don't fit evenly into frames, where the two ways of
    // adding up time could round to different frames.
    for (float speed : {1.0f, 0.7f, 3.0f, 12.0f}) {
        auto& waiter = Make<Waiter>();
        waiter.Start(waiter.Wait(1 / speed));
        // Of 13 frames the last begins after 12/12 s, so at speed 1 the clip is over after exactly
        // one second, and at other speeds after 1 / speed.
        ClipState& state = animator.Play(Clip(R"("frames": 13)"), false, speed);
        for (int frame = 0; !waiter.isDone; ++frame) {
            EXPECT_FALSE(state.IsOver()) << "speed " << speed << ", frame " << frame;
            RunFrames(1);
        }
        EXPECT_TRUE(state.IsOver()) << speed;
    }
}

TEST_F(AnimatorTest, EachPassCallsItsEventsOnceAtAnyFrameRate) {
    // The events are listed out of order and still have to come by frame. The two of frame 2 keep
    // the order in which they are listed.
    SpriteClip& clip = Clip(R"("frames": 4, "events": [
        {"frame": 3, "call": "Say", "text": "last"}, {"frame": 0, "call": "Say", "text": "first"},
        {"frame": 2, "call": "Ring"}, {"frame": 2, "call": "Count", "number": 7}])");
    const std::string pass = "first ring 7 last";
    // From many runs per clip frame to 0.25 s, which skips over two clip frames at once. No event
    // may be lost or called twice.
    for (double seconds : {0.001, 1 / 60.0, 1 / 12.0, 0.1, 0.25}) {
        animator.Play(clip);
        // Runs on past the clip's 1/3 s, so that an event repeated while it stands at its end
        // would show.
        for (int i = 0; i < 0.5 / seconds; ++i)
            world.RunFrame(seconds);
        EXPECT_EQ(lamp.Take(), pass) << seconds;

        animator.Play(clip, true);  // 1/3 s, three times
        for (int i = 0; i < 0.999 / seconds; ++i)
            world.RunFrame(seconds);
        // Long frames reach a full second, where the fourth pass begins and calls its first event.
        // Only three passes and the two spaces between them are compared.
        EXPECT_EQ(lamp.Take().substr(0, 3 * pass.size() + 2), pass + " " + pass + " " + pass) << seconds;
    }
}

TEST_F(AnimatorTest, AClipThatIsReplacedAtItsEndHasShownAndCalledAllOfItself) {
    struct Player : Tracked {
        void Replace() {
            // Acts only once: after Stop the first clip no longer plays.
            if (!first->IsOver() || !first->IsPlaying()) return;
            seen = std::to_string(int(lamp->brightness)) + " " + lamp->Take();
            first->Stop();
            animator->StateOf(*next).Play();
        }
        Animator* animator;
        Lamp* lamp;
        ClipState* first;
        SpriteClip* next;
        std::string seen;
    } player;
    player.animator = &animator;
    player.lamp = &lamp;
    player.first =
        &animator.Play(Clip(R"("frames": 3, "curves": [{"field": "Lamp.brightness", "numbers": [1, 9]}],
        "events": [{"frame": 2, "call": "Ring"}])"));
    player.next = &Clip(R"("frames": 2, "curves": [{"field": "Lamp.brightness", "numbers": [40, 50]}])");
    animator.OnBeforeShowing.Subscribe(&player, &Player::Replace);
    // 0.25 s are three clip frames, more than the clip has left. Its last value and event have to
    // come before the listener is asked, and what the listener starts is shown after that.
    world.RunFrame(0.25);
    EXPECT_EQ(player.seen, "9 ring");
    EXPECT_EQ(lamp.brightness, 40);  // the next clip shows in the same frame
}

TEST_F(AnimatorTest, AClipStoppedByItsLastEventShowsItsLastValues) {
    animator.Play(Clip(R"("frames": 3, "curves": [{"field": "scale", "numbers": [0, 1]}],
        "events": [{"frame": 2, "call": "StopClips"}])"));
    RunSeconds(1);
    EXPECT_FALSE(animator.IsEnabled());
    // The event switches the animator off in the frame that should show a scale of 1. Without
    // showing that frame first, the object would keep an earlier scale.
    EXPECT_EQ(animator.Owner().transform.LocalScale(), glm::vec3(1));
}

TEST_F(AnimatorTest, CurvesMoveFieldsOfAllKinds) {
    Object& hand = Object::Create("hand", &animator.Owner());
    animator.Play(Clip(R"("frames": 3, "curves": [
        {"field": "Lamp.brightness", "numbers": [0, 10, 20]},
        {"field": "Lamp.level", "numbers": [0, 4], "ease": "Linear"},
        {"field": "Lamp.isLit", "numbers": [1], "ease": "Hold"},
        {"field": "Lamp.place", "vectors": [[0, 0], [2, 4]]},
        {"field": "Lamp.color", "colors": ["#000000", "#ffffff00"]},
        {"field": "Lamp.glow.size", "numbers": [3]},
        {"field": "hand/position", "vectors": [[0, 0], [6, 8]]},
        {"field": "hand/angles", "numbers": [0, 180]},
        {"field": "hand/scale", "vectors": [[-1, 2]]},
        {"field": "hand/active", "numbers": [1, 0, 1], "ease": "Hold"}])"));
    // Clips move positions in two dimensions, so this depth has to survive.
    hand.transform.SetLocalPosition({0, 0, 5});
    RunTwelfths(1);  // to the middle of the clip
    EXPECT_FLOAT_EQ(lamp.brightness, 10);
    // The keys are spread evenly over the clip. It has 3 frames, so frame 1 is the middle and lies
    // halfway between 0 and 4.
    EXPECT_EQ(lamp.level, 2);
    EXPECT_TRUE(lamp.isLit);
    EXPECT_EQ(lamp.place, glm::vec2(1, 2));
    // The color goes from opaque black to transparent white, so the alpha of 0.5 comes from 1
    // falling to 0.
    EXPECT_EQ(lamp.color, (Color{0.5f, 0.5f, 0.5f, 0.5f}));
    EXPECT_EQ(lamp.glow.size, 3);
    EXPECT_EQ(hand.transform.LocalPosition(), glm::vec3(3, 4, 5));
    // The scale of -1 turns x around first, then the turn by 90 degrees makes it point down from
    // the hand's 4.
    EXPECT_NEAR(hand.transform.ToWorld({1, 0, 0}).y, 4 - 1, 1e-5);  // a quarter turn, mirrored
    EXPECT_EQ(hand.transform.LocalScale(), glm::vec3(-1, 2, 1));
    EXPECT_FALSE(hand.IsActive());
    // Seven curves move the lamp, but it is told only once a frame.
    EXPECT_EQ(lamp.timesAnimated, 1);
}

TEST_F(AnimatorTest, FieldsGoBackWhenNoClipMovesThemAnyMore) {
    auto& renderer = Make<SpriteRenderer>("picture", &animator.Owner());
    Ref<Sprite> own = Assets::Get<Sprite>("c.svg");
    renderer.sprite = own;
    SpriteClip& glow =
        Clip(R"("sprites": ["a.svg"], "curves": [{"field": "Lamp.brightness", "numbers": [50]}])");
    SpriteClip& still = Clip(R"("sprites": ["b.svg"])");
    animator.Play(glow);
    RunFrames(2);
    EXPECT_EQ(lamp.brightness, 50);
    animator.Play(still);
    RunFrames(1);
    // The second clip has no curve for the brightness, so the value from before the first clip
    // comes back.
    EXPECT_EQ(lamp.brightness, 5);
    lamp.brightness = 6;  // the clip no longer changes it
    RunFrames(2);
    EXPECT_EQ(lamp.brightness, 6);

    animator.Play(glow).Stop();
    // A stopped clip can be started again through its state.
    animator.StateOf(glow).Play();
    RunFrames(1);
    animator.StateOf(glow).Stop();
    RunFrames(1);
    EXPECT_EQ(lamp.brightness, 50) << "with no clip playing all stays as it is";
    animator.ResetFields();
    // Goes back to 5, not to the 6 set in between: the value to return to is the one from before
    // the field was first moved.
    EXPECT_EQ(lamp.brightness, 5);
    EXPECT_EQ(renderer.sprite, own);
}

TEST_F(AnimatorTest, TimeStandsStillWhileInactiveAndFollowsItsClock) {
    // 24 frames are 2 s, long enough that neither animator reaches the end below.
    SpriteClip& clip = Clip(R"("frames": 24)");
    auto& unscaled = Make<Animator>();
    unscaled.SetIgnoresTimeScale(true);
    ClipState& state = animator.Play(clip);
    ClipState& other = unscaled.Play(clip);
    RunSeconds(0.5);
    animator.Owner().SetActive(false);
    RunSeconds(1);
    // The second without activity doesn't count.
    EXPECT_NEAR(state.Time(), 0.5, 1e-9);
    animator.Owner().SetActive(true);
    world.time.SetScale(0.5);
    RunSeconds(0.2);
    // 0.2 s at half speed add 0.1 s. The other animator ignores both the scale and the pause of
    // its neighbor, and has 0.5 + 1 + 0.2 s.
    EXPECT_NEAR(state.Time(), 0.6, 1e-9);
    EXPECT_NEAR(other.Time(), 1.7, 1e-9);
}

TEST_F(AnimatorTest, ALoopCanBeLetOutAtTheEndOfItsPass) {
    ClipState& state =
        animator.Play(Clip(R"("frames": 6, "events": [{"frame": 0, "call": "Ring"}])"), true, 2);
    RunSeconds(0.6);  // a pass takes 1/4 s
    state.EndWithPass();
    // Two passes are done, and 0.1 s of the third. The time counts from the start of that pass, in
    // seconds as they pass, without the speed of 2.
    EXPECT_NEAR(state.Time(), 0.1, 1e-9);
    RunSeconds(0.12);
    // After 0.22 s the pass still has a bit to go. After 0.32 s its 0.25 s are over.
    EXPECT_FALSE(state.IsOver());
    RunSeconds(0.1);
    EXPECT_TRUE(state.IsOver());
    EXPECT_EQ(state.Frame(), 5);
    // One ring for the start of each pass. A fourth would mean that the loop went on.
    EXPECT_EQ(lamp.Take(), "ring ring ring");
}

TEST_F(AnimatorTest, MistakesAreToldWithTheirPlaceAndTheRestPlays) {
    // Pairs of clip entries and a part of the error they must cause. The first expects the file
    // and object names as well, and needs to stay first because its clip is number 1.
    const std::pair<const char*, const char*> cases[] = {
        {R"("curves": [{"field": "Lamp.colour", "numbers": [1]}])",
         "clip1.json: Lamp.colour of house: there is no field \"colour\""},
        {R"("curves": [{"field": "Lantern.color", "numbers": [1]}])", "there is no component \"Lantern\""},
        {R"("curves": [{"field": "attic/Lamp.color", "numbers": [1]}])",
         "there is no object \"attic\" below it"},
        {R"("curves": [{"field": "Lamp.color", "numbers": [1]}])", "the field consists of 4, not 1"},
        {R"("curves": [{"field": "Lamp.lamps", "numbers": [1]}])", "the field \"lamps\" can't be moved"},
        {R"("curves": [{"field": "Lamp.glow", "numbers": [1]}])", "the field \"glow\" can't be moved"},
        {R"("curves": [{"field": "position", "numbers": [1]}])", "\"position\" doesn't take 1 numbers"},
        {R"("curves": [{"field": "Lamp.level"}])",
         "it needs either numbers, or vectors of one size, or colors"},
        {R"("events": [{"frame": 0, "call": "Explode"}])", "there is nothing to call \"Explode\""},
        {R"("events": [{"frame": 9, "call": "Ring"}])", "there is no frame 9"},
        {R"("hold": 0)", "\"hold\" has to be from 1 to 1000"},
        {R"("sprites": ["none.svg"])", "none.svg: can't be read"},
    };
    for (const auto& [entries, mistake] : cases) {
        SpriteClip& clip = Clip(std::string(R"("frames": 1, )") + entries);
        animator.Play(clip);
        // Whether a mistake shows when the clip is read, played or run, its error is there after
        // this frame. None of them may throw, as the same animator goes on to the next case.
        RunFrames(1);
        std::string errors = TakeErrors();
        EXPECT_NE(errors.find(mistake), errors.npos) << entries << "\n" << errors;
    }
    TakeErrors();
}

}  // namespace
}  // namespace engine
