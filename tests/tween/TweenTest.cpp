/*
 * Tests tweens, which move a property of a component or object over time, by running a world frame
 * by frame and comparing values, states and events with numbers worked out by hand. The fixture
 * registers three Lamp properties under the names that tweens look up, and makes one Lamp that
 * serves as target, listener and host of waiting routines. Events go into Lamp's text log, so that
 * one string comparison checks which came and in what order. A frame of RunFrames lasts 0.02
 * seconds, so 25 of them are half a second.
 */
#include "core/time/TimeManager.h"
#include "engine/EngineTest.h"
#include "engine/basics/Color.h"
#include "tween/Animate.h"

namespace quib {
namespace {

/// Has a property of each kind, and logs its tweens' events.
class Lamp : public Component {
public:
    float Light() const { return light; }
    // Reached through tweens alone: tests that assign light directly bypass both the limit and the
    // count. The throw comes before the assignment, so a refused value changes nothing.
    void SetLight(float value) {
        if (value > limit) throw std::runtime_error("too bright");
        light = value;
        ++changes;
    }
    void Note(const TweenEventArgs& args) {
        // Indexed by the event's number, so the order must match TweenEvent, or the expected
        // strings would name the wrong events.
        static constexpr const char* names[] = {"initialize", "start", "update", "complete", "error"};
        said += names[int(args.event)];
        // The number tells what ended the tween: 1 for Stop, 2 for Finish, 4 for Cancel, 8 for
        // reaching its end by itself, and 17, which is 16 + 1, for a Stop on behalf of a newer
        // tween.
        if (args.event == TweenEvent::Complete) said += std::to_string(int(args.completedBy));
        said += " ";
    }
    void Burst(float) { throw 7; }
    void Complain() { throw std::runtime_error("I broke"); }
    void StopItself(const TweenEventArgs& args) { Tween(args.tween).Stop(); }
    void Restart() { Animate::To(*this, 1, "light", 5.f); }
    Routine AwaitEnd(Tween tween) {
        co_await tween.WaitForEndOfTween();
        said += "ended ";
    }
    Routine AwaitGroup(TweenGroup group) {
        co_await group.WaitForEndOfGroup();
        said += "all ended";
    }
    Routine AwaitDuration(Tween tween) {
        co_await tween.WaitForTweenDuration();
        said += "passed ";
    }

    float light = 0;
    float limit = 1000;
    int number = 0;
    Color color;
    int changes = 0;
    std::string said;

private:
    BOOST_DESCRIBE_CLASS(Lamp, (Component), (light), (), ())
};
REGISTER_COMPONENT(Lamp)

class TweenTest : public EngineTest {
protected:
    TweenTest() {
        Animate::EnableAccess<&Lamp::Light, &Lamp::SetLight>("light");
        Animate::EnableAccess<&Lamp::number, &Lamp::number>("number");
        Animate::EnableAccess<&Lamp::color, &Lamp::color>("color");
    }
    /// Linear, so that its values are easy to predict.
    Tween Light(float seconds, float to) {
        return Animate::To(lamp, seconds, "light", to).Ease(Easing::Linear);
    }
    // Leaves out OnUpdate, so that the expected strings don't depend on how many frames a tween
    // ran.
    Tween NoteAll(Tween tween) {
        return tween.OnInitialize(&lamp, &Lamp::Note)
            .OnStart(&lamp, &Lamp::Note)
            .OnComplete(&lamp, &Lamp::Note)
            .OnError(&lamp, &Lamp::Note);
    }

    Lamp& lamp = Make<Lamp>("Lamp");
};

TEST_F(TweenTest, MovesAPropertyInTimeWithASwing) {
    lamp.light = 2;
    Tween tween = Animate::To(lamp, 1, "light", 6.f);
    RunFrames(1);
    EXPECT_EQ(tween.State(), TweenState::Tweening);
    RunFrames(24);
    // After 25 of 50 frames half the time has passed, and the default easing gives 1 - 0.5 * 0.5 =
    // 0.75 of the way from 2 to 6.
    EXPECT_NEAR(lamp.light, 2 + 4 * 0.75f, 1e-4f) << "by default it slows down at its end";
    RunFrames(24);
    EXPECT_FALSE(tween.HasEnded());
    RunFrames(1);
    EXPECT_EQ(tween.State(), TweenState::Complete);
    EXPECT_EQ(lamp.light, 6);
}

TEST_F(TweenTest, MissingValuesComeFromTheProperty) {
    struct Case {
        Tween (*start)(Lamp&);
        float first, last;
    };
    // Light is at 5 before each start. To and By take it as their first value, and By ends at 5 +
    // 2 = 7; From takes it as its last; FromTo ignores it.
    const Case cases[] = {
        {[](Lamp& lamp) { return Animate::To(lamp, 1, "light", 8.f); }, 5, 8},
        {[](Lamp& lamp) { return Animate::From(lamp, 1, "light", 8.f); }, 8, 5},
        {[](Lamp& lamp) { return Animate::By(lamp, 1, "light", 2.f); }, 5, 7},
        {[](Lamp& lamp) { return Animate::FromTo(lamp, 1, "light", 1.f, 3.f); }, 1, 3},
    };
    for (const Case& one : cases) {
        lamp.light = 5;
        Tween tween = one.start(lamp);
        // Validate(true) also writes the first value, so the next check needs no frame.
        EXPECT_TRUE(tween.Validate(true));
        EXPECT_EQ(lamp.light, one.first);
        RunSeconds(1);
        EXPECT_EQ(lamp.light, one.last);
        lamp.light = 5;
        // Nothing has been read from the property yet, so Finish must first get the missing
        // values; By still has to land on 7.
        one.start(lamp).Finish();
        EXPECT_EQ(lamp.light, one.last) << "also before it began";
    }
}

TEST_F(TweenTest, EachTypeHasItsArithmetic) {
    Animate::To(lamp, 1, "number", 3).Ease(Easing::Linear);
    Animate::To(lamp, 1, "color", Color{0, 1, 1, 0}).Ease(Easing::BackInCustom(10));
    Animate::To(lamp.Owner(), 1, "localPosition", glm::vec3(2, 4, 0)).Ease(Easing::Linear);
    RunFrames(25);
    EXPECT_EQ(lamp.number, 1) << "cut off";
    EXPECT_GT(lamp.color.a, 1) << "swings beyond";
    EXPECT_EQ(lamp.Owner().transform.LocalPosition(), glm::vec3(1, 2, 0));
    RunFrames(25);
    EXPECT_EQ(lamp.number, 3);
    EXPECT_EQ(lamp.color, (Color{0, 1, 1, 0}));
}

TEST_F(TweenTest, AMistakeIsNamed) {
    struct Case {
        Tween tween;
        const char* error;
    };
    const Case cases[] = {
        {Animate::To(lamp, 1, "lihgt", 1.f),
         "Missing plugins for tween of lihgt (float) on Lamp: Lamp (Lamp): Getter = , Setter = , "},
        {Animate::To(lamp, 1, "light", 1), "(it has: light (float), number (int), color (Color))"},
        {Animate::To(lamp.Owner(), 1, "light", 1.f), "tween of light (float) on Lamp (Object)"},
        {Animate::To(lamp, 0, "light", 1.f), "Zero durations set for tween of light on Lamp: Lamp."},
        {Animate::To(lamp, -1, "light", 1.f), "Zero durations"},
        {Animate::To(static_cast<Lamp*>(nullptr), 1, "light", 1.f),
         "Trying to tween light on a null object."},
    };
    // Building the table may already log errors, as for the null target. That text is kept and
    // searched together with what each case adds.
    std::string null = TakeErrors();
    for (const Case& one : cases) {
        Tween tween = one.tween;
        EXPECT_FALSE(tween.Validate());
        EXPECT_EQ(tween.State(), TweenState::Error);
        EXPECT_NE((TakeErrors() + null).find(one.error), std::string::npos) << one.error << tween.Error();
    }
    RunFrames(2);
    EXPECT_EQ(lamp.light, 0);
}

TEST_F(TweenTest, ReadsThePropertyAfterItsDelay) {
    // At frame 24, or 0.48 seconds, the delay still holds. The 8 that is set meanwhile must become
    // the start value: at frame 50 half of the tween has passed, so light is at 8 + 2 * 0.5 = 9.
    // It completes at frame 75.
    Tween tween = NoteAll(Light(1, 10).Delay(0.5f));
    lamp.Start(lamp.AwaitDuration(tween));
    RunFrames(24);
    EXPECT_EQ(tween.State(), TweenState::Waiting);
    EXPECT_EQ(lamp.changes, 0);
    lamp.light = 8;
    RunFrames(26);
    EXPECT_NEAR(lamp.light, 9, 1e-4f);
    EXPECT_EQ(lamp.said, "initialize start ");
    RunFrames(25);
    EXPECT_EQ(lamp.said, "initialize start complete8 passed ") << "the waiter goes on once it is complete";
}

TEST_F(TweenTest, AnInfiniteDurationChangesNothing) {
    lamp.light = 3;
    // Dividing by a float zero gives infinity, so the share of time that has passed stays 0 and
    // light must stay at its start value.
    Light(10 / 0.f, 13);
    RunFrames(3);
    EXPECT_EQ(lamp.light, 3);
}

TEST_F(TweenTest, EachRunsByItsOwnClock) {
    // The lamp only stands for who asked for the scale: time stops for other components too, as
    // step shows, until the same lamp resets it.
    TimeManager::SetTimeScale(lamp, 0, 0);
    Light(1, 10);
    Lamp& menu = Make<Lamp>();
    Lamp& step = Make<Lamp>();
    Tween faded = Animate::To(menu, 1, "light", 10.f).Timing(TweenTiming::Menu);
    Animate::To(step, 1, "light", 10.f).Timing(TweenTiming::Physics);
    menu.Start(menu.AwaitDuration(faded));
    RunSeconds(1);
    EXPECT_EQ(lamp.light, 0);
    EXPECT_EQ(step.light, 0);
    EXPECT_EQ(menu.light, 10);
    EXPECT_EQ(menu.said, "passed ");
    TimeManager::ResetTimeScale(lamp);
    RunSeconds(1);
    EXPECT_EQ(lamp.light, 10);
    EXPECT_EQ(step.light, 10);
}

TEST_F(TweenTest, GoesOnWhileItsTargetIsSwitchedOff) {
    lamp.Owner().SetActive(false);
    Light(1, 10);
    RunSeconds(1);
    EXPECT_EQ(lamp.light, 10);
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget) {
    Lamp& other = Make<Lamp>();
    Tween running = NoteAll(Light(1, 10));
    Tween paused = NoteAll(Animate::To(lamp, 1, "number", 3).Timing(TweenTiming::Physics));
    other.Start(other.AwaitEnd(running));
    other.Start(other.AwaitEnd(paused));
    RunFrames(5);
    // At scale 0 the paused tween, which runs in physics time, gets no step of its own, yet its
    // waiter must go on within one frame.
    TimeManager::SetTimeScale(other, 0, 0);
    lamp.Owner().DestroyNow();
    EXPECT_EQ(running.State(), TweenState::Error);
    RunFrames(1);
    EXPECT_EQ(other.said, "ended ended ") << "also for one that stands still";
    EXPECT_FALSE(paused.Validate(true));
    paused.Finish();
    EXPECT_EQ(paused.CompletedBy(), TweenCompletedBy::Undefined);
    TimeManager::ResetTimeScale(other);
}

TEST_F(TweenTest, EndsInDifferentWays) {
    struct Case {
        void (*end)(const TweenTarget&, std::string_view);
        float light;
        const char* said;
    };
    // Light is at 5 when each tween is ended: Stop leaves it there, Finish moves it to 10 and
    // Cancel puts back 0. The five frames that follow would reveal further movement or a second
    // report.
    const Case cases[] = {
        {&Animate::Stop, 5, "initialize start complete1 "},
        {&Animate::Finish, 10, "initialize start complete2 "},
        {&Animate::Cancel, 0, "initialize start complete4 "},
    };
    for (const Case& one : cases) {
        lamp.light = 0;
        lamp.said.clear();
        NoteAll(Light(1, 10));
        Tween other = Animate::To(lamp, 1, "number", 3);
        RunFrames(25);
        EXPECT_TRUE(Animate::Has(lamp, "light"));
        one.end(lamp, "light");
        EXPECT_FALSE(Animate::Has(lamp, "light"));
        EXPECT_TRUE(Animate::Has(lamp)) << "the other one";
        RunFrames(5);
        EXPECT_NEAR(lamp.light, one.light, 1e-4f);
        EXPECT_EQ(lamp.said, one.said);
        Animate::Stop(lamp);
        EXPECT_TRUE(other.HasEnded());
    }
}

TEST_F(TweenTest, FinishingSeveralLeavesThePropertyWhereTheNewestLeads) {
    // The second tween still waits out its delay when Finish is called, so it hasn't ended the
    // first. Both are finished, and the order in which they write decides between 10 and 3.
    Light(0.2f, 10);
    RunFrames(1);
    Light(0.2f, 3).Delay(0.5f);
    RunFrames(1);
    Animate::Finish(lamp);
    EXPECT_EQ(lamp.light, 3);
}

TEST_F(TweenTest, ANewOneEndsThoseItOverlaps) {
    // The old tween leaves light at 5. The new one then runs for 1 + 25 frames, or 0.52 seconds,
    // towards 0, so 5 * 0.48 = 2.4 remains. This holds only if the old one doesn't move light in
    // the frame that replaces it.
    Tween old = NoteAll(Light(1, 10));
    RunFrames(25);
    Light(1, 0);
    RunFrames(1);
    EXPECT_EQ(old.CompletedBy(), TweenCompletedBy::Stop);
    EXPECT_EQ(lamp.said, "initialize start complete17 ");
    RunFrames(25);
    EXPECT_NEAR(lamp.light, 5 * 0.48f, 1e-4f) << "from where the old one had left it";

    lamp.said.clear();
    Light(1, 3);  // of two tweens started in one frame, the later one wins
    Light(1, 4);
    RunSeconds(1);
    EXPECT_EQ(lamp.light, 4);
}

TEST_F(TweenTest, TheNewestOverridesOthersFromItsFirstFrameOn) {
    Light(1, 10);
    RunFrames(10);
    const float before = lamp.light;
    // None keeps the old tween running, so both write light in the same frame: about 2 from the
    // old one and 100 from this one, which has to write last.
    Animate::FromTo(lamp, 1, "light", 100.f, 100.f).Overwrite(TweenOverwrite::None);
    world.RunFrame(Time::stepSeconds / 100);  // too short for a fixed step
    EXPECT_GT(before, 0);
    EXPECT_EQ(lamp.light, 100);
}

TEST_F(TweenTest, MayLeaveOthersAlone) {
    Tween first = Light(1, 10);
    RunFrames(10);
    Tween second = Light(0.5f, 20).Overwrite(TweenOverwrite::None);
    // Its delay hasn't passed when the others are checked, so it has not ended them yet.
    // Immediate, below, also ends tweens that haven't begun.
    Tween late = Light(1, 20).Delay(5);
    RunFrames(10);
    EXPECT_FALSE(first.HasEnded());
    EXPECT_FALSE(second.HasEnded());
    Light(1, 0).Overwrite(TweenOverwrite::Immediate);
    RunFrames(1);
    EXPECT_TRUE(first.HasEnded() && second.HasEnded() && late.HasEnded());

    late.Overwrite(TweenOverwrite::Stop | TweenOverwrite::Finish);
    EXPECT_EQ(TakeErrors(), "[Warning] TweenOverwrite must only contain one of Stop, Finish or Cancel.\n");
}

TEST_F(TweenTest, AnErrorOnlyEndsItsOwnTween) {
    Lamp& other = Make<Lamp>();
    lamp.limit = 5;
    Tween tween = NoteAll(Light(1, 10));
    // Listeners added inside To belong to that one tween, those added after it to the group.
    // Complain throws in each update, which cuts off the tween's own later listeners, but neither
    // those of the group nor the movement itself.
    Animate::On(other)
        .To("light", 10.f,
            [&](Tween one) { one.OnUpdate(&lamp, &Lamp::Complain).OnUpdate(&lamp, &Lamp::Note); })
        .OnUpdate(&other, &Lamp::Note)
        .Over(1);
    RunFrames(1);
    EXPECT_NE(TakeErrors().find("[Error] Exception in Update event handler: I broke"), std::string::npos);
    EXPECT_EQ(lamp.said, "initialize start ") << "the tween's own listeners after it hear nothing";
    EXPECT_TRUE(other.said.starts_with("update ")) << "but those of the group do";
    RunSeconds(1);
    EXPECT_EQ(other.light, 10);
    EXPECT_EQ(tween.Error(), "Tween stopped because of exception: too bright");
    EXPECT_EQ(lamp.said, "initialize start error ");
    TakeErrors();
}

TEST_F(TweenTest, AnythingThrownLeavesOtherTweensRunning) {
    Animate::EnableAccess<&Lamp::Light, &Lamp::Burst>("burst");
    Lamp& other = Make<Lamp>();
    Animate::To(lamp, 1, "burst", 1.f);
    Animate::To(other, 1, "light", 10.f);
    RunSeconds(1.1);
    EXPECT_EQ(other.light, 10);
    EXPECT_NE(TakeErrors().find("Tween stopped because of exception: "), std::string::npos);
}

TEST_F(TweenTest, ListenersMayEndItAndStartOthers) {
    Light(1, 10).OnInitialize(&lamp, &Lamp::StopItself);
    // If start were reported after the first write, number would be 7 and not 0.
    Animate::FromTo(lamp, 1, "number", 7, 9).OnStart(&lamp, &Lamp::StopItself);
    RunFrames(3);
    EXPECT_FALSE(Animate::Has(lamp));
    EXPECT_EQ(lamp.light, 0);
    EXPECT_EQ(lamp.number, 0) << "it was stopped before it moved anything";

    // Restart begins a tween of the same property from within the complete event of the old one,
    // and ending the old one must not take the new one with it.
    Light(0.1f, 1).OnComplete(&lamp, &Lamp::Restart);
    RunSeconds(0.1);
    EXPECT_TRUE(Animate::Has(lamp));
    RunSeconds(1.1);
    EXPECT_EQ(lamp.light, 5);
}

TEST_F(TweenTest, AGroupSharesItsOptions) {
    // Options after the To calls hold for both tweens. After 13 frames 0.26 of 0.5 seconds have
    // passed, a share of 0.52: light is at 5.2, and number at 2.08, cut to 2.
    Animate::On(&lamp)
        .To("light", 10.f)
        .To("number", 4)
        .OnComplete(&lamp, &Lamp::Note)
        .Over(0.5f)
        .Ease(EasingType::Linear, EasingDirection::In);
    RunFrames(13);
    EXPECT_NEAR(lamp.light, 5.2f, 1e-4f);
    EXPECT_EQ(lamp.number, 2);
    RunFrames(12);
    EXPECT_EQ(lamp.said, "complete8 complete8 ");
}

TEST_F(TweenTest, OneOfAGroupCanDiffer) {
    // The duration set in the callback wins over the group's Over(1), although that comes later.
    Animate::On(lamp)
        .FromTo("light", 2.f, 10.f)
        .To("number", 4, [&](Tween tween) { tween.Over(0.2f).OnComplete(&lamp, &Lamp::Note); })
        .Over(1);
    RunSeconds(0.5);
    EXPECT_EQ(lamp.number, 4);
    EXPECT_EQ(lamp.said, "complete8 ") << "only the one that is listened to";
    EXPECT_NEAR(lamp.light, 2 + 8 * 0.75f, 1e-4f);
}

TEST_F(TweenTest, OneOfAGroupMayTakeItsOwnTime) {
    Animate::On(lamp).To("light", 10.f).To(0.5f, "number", 4).Over(1);
    RunSeconds(0.5);
    EXPECT_EQ(lamp.number, 4);
    EXPECT_LT(lamp.light, 10);
}

TEST_F(TweenTest, AGroupMayHaveSeveralTargetsAndIsEndedAsOne) {
    auto& other = Make<Lamp>("Other");
    TweenGroup group = Animate::Group()
                           .To(lamp, 1, "light", 10.f)
                           .To(lamp, 3, "number", 4)
                           .FromTo(other, 2, "light", 2.f, 6.f)
                           .Ease(Easing::Linear);
    EXPECT_TRUE(group.Validate());
    lamp.Start(lamp.AwaitGroup(group));
    RunSeconds(0.5);
    group.Stop(other);
    EXPECT_FALSE(group.Has(other));
    EXPECT_NEAR(other.light, 3, 0.1f);
    // An empty target stands for any target, so this finishes the group's tweens of light. The
    // number tween remains, so the waiter must not go on yet.
    group.Finish({}, "light");
    EXPECT_EQ(lamp.light, 10);
    EXPECT_TRUE(group.Has(lamp, "number"));
    RunFrames(2);
    EXPECT_EQ(lamp.said, "");
    group.Cancel();
    EXPECT_EQ(lamp.number, 0);
    RunFrames(2);
    EXPECT_EQ(lamp.said, "all ended");
}

TEST_F(TweenTest, CanBeToldNotToLogErrors) {
    Tween tween = Animate::To(lamp, 1, "nothing", 1.f).LogLevel(TweenLogLevel::Silent);
    RunFrames(2);
    EXPECT_NE(tween.Error(), "");
    EXPECT_EQ(TakeErrors(), "");
}

TEST_F(TweenTest, LogsItsStepsInDebugMode) {
    struct Notes : Tracked {
        void Add(LogLevel, std::string_view text) { said += std::string(text) + "\n"; }
        std::string said;
    } notes;
    OnLogged().Subscribe(&notes, &Notes::Add);
    Light(1, 5);
    Animate::To(lamp, 1, "number", 5).LogLevel(TweenLogLevel::Debug);
    RunFrames(1);
    Animate::To(lamp, 2, "number", 9).LogLevel(TweenLogLevel::Debug);
    RunFrames(1);
    lamp.Owner().DestroyNow();
    RunFrames(1);
    // Light keeps the default level and so adds no line. The first number tween was overwritten,
    // so just the second one reports the destroyed target.
    EXPECT_EQ(notes.said,
              "[Debug] Tweening number on Lamp: Lamp with TweenStaticAccessorPlugin, "
              "TweenStaticAccessorPlugin and TweenStaticArithmeticPlugin.\n"
              "[Debug] Tweening number on Lamp: Lamp with TweenStaticAccessorPlugin, "
              "TweenStaticAccessorPlugin and TweenStaticArithmeticPlugin.\n"
              "[Debug] Overwrite number on Lamp: Lamp with Stop.\n"
              "[Debug] Tween of number on Lamp stopped because its target was destroyed.\n");
}

TEST_F(TweenTest, UndefinedEasingAndTimingMeanTheDefaults) {
    // Three frames are 0.015 of the duration. The default easing then gives 10 * (1 - 0.985 *
    // 0.985), about 0.298, where a linear one would give 0.15.
    Animate::On(lamp)
        .To("light", 10.f)
        .Over(1)
        .Ease(Easing::EasingForType(EasingType(11), EasingDirection::In))
        .Timing(TweenTiming::Undefined);
    for (int i = 0; i < 3; ++i)
        world.RunFrame(0.005);  // too short for a fixed step
    EXPECT_NEAR(lamp.light, 10 * (1 - 0.985f * 0.985f), 1e-4f) << "as all others: in frames, with a slow end";
}

TEST_F(TweenTest, AwaitingAMissingTweenEndsAtOnce) {
    // An empty handle has nothing to wait for, and the third tween fails because its property
    // doesn't exist. None of the three waiters may hang.
    lamp.Start(lamp.AwaitEnd({}));
    lamp.Start(lamp.AwaitDuration({}));
    lamp.Start(lamp.AwaitEnd(Animate::To(lamp, 1, "nothing", 1.f)));
    RunFrames(2);
    EXPECT_EQ(lamp.said, "ended passed ended ");
    TakeErrors();
}

}  // namespace
}  // namespace quib
