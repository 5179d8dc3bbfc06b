/*
 * Checks how tweens use plugins that replace their arithmetic, and how running tweens are
 * described, recycled and created by the engine. Small plugins with results that are easy to tell
 * apart move the light of a Bulb: Jump is at the end value from the start, while Slide gives a
 * straight line. A plugin offered by a group may decline a tween, which then does without it, but
 * one given to the tween itself is required, and its refusal is an error.
 */
#include "engine/EngineTest.h"
#include "tween/Animate.h"
#include "tween/RunningTween.h"
#include "tween/TweenEngine.h"

namespace quib {
namespace {

class Bulb : public Component {
public:
    float light = 0;
    BOOST_DESCRIBE_CLASS(Bulb, (Component), (), (), ())
};
REGISTER_COMPONENT(Bulb)

/// Is at its end all the time.
class Jump : public ITweenArithmeticPlugin {
    TweenValue DiffValue(const TweenValue&, const TweenValue&) override { return 0.0f; }
    TweenValue EndValue(const TweenValue&, const TweenValue& difference) override { return difference; }
    TweenValue ValueAtPosition(const TweenValue&, const TweenValue& end, const TweenValue&, float) override {
        return end;
    }
};
/// Does the same, but only for tweens that last at least a second.
class LongJump : public Jump {
    // An empty text accepts the tween; any other becomes its error, with the plugin's name in
    // front.
    std::string Initialize(const RunningTween& tween, TweenPluginType) override {
        return *tween.Find(&TweenOptions::duration) < 1 ? "too short" : "";
    }
};

/// Moves in a straight line, by means of the difference.
class Slide : public Jump {
    // For a tween from 0 to 10 the difference is 10, so position 0.5 gives 0 + 10 * 0.5 = 5.
    TweenValue DiffValue(const TweenValue& start, const TweenValue& end) override {
        return end.As<float>() - start.As<float>();
    }
    TweenValue ValueAtPosition(const TweenValue& start, const TweenValue&, const TweenValue& difference,
                               float position) override {
        return start.As<float>() + difference.As<float>() * position;
    }
};

PluginResult Break(RunningTween&, bool, void*) {
    throw std::runtime_error("broken");
}

template <class Plugin>
PluginResult Load(RunningTween& tween, bool, void*) {
    // Declining By lets the tests see what becomes of a tween whose plugin doesn't want it.
    if (tween.Method() == TweenMethod::By) return PluginResult::Error("Jump: not by steps");
    return PluginResult::Load(std::make_shared<Plugin>());
}

class TweenPluginTest : public EngineTest {
protected:
    TweenPluginTest() { Animate::EnableAccess<&Bulb::light, &Bulb::light>("light"); }

    /// Where it is halfway.
    float Halfway(Tween tween) {
        bulb.light = 0;
        tween.Ease(Easing::Linear).Timing(TweenTiming::Default);
        RunFrames(25);
        const float light = bulb.light;
        tween.Stop();
        return light;
    }

    Bulb& bulb = Make<Bulb>("Bulb");
};

TEST_F(TweenPluginTest, AGroupsIsUsedWhereItFitsAndNotForbidden) {
    Tween tween;
    // To and By hand the new tween to this callback, as their result is the group.
    const auto take = [&](Tween one) { tween = one; };
    const auto group = [&] { return Animate::On(bulb).Over(1).Plugin(&Load<Jump>); };
    // Jump gives 10 halfway. It declines By, so the usual arithmetic gives 5 without an error, and
    // the false further down forbids the group's plugin for that tween, with the same result.
    group().To("light", 10.f, take);
    EXPECT_EQ(Halfway(tween), 10);
    group().By("light", 10.f, take);
    EXPECT_NEAR(Halfway(tween), 5, 0.01f);
    group().To("light", 10.f, take);
    EXPECT_NEAR(Halfway(tween.Plugin(&Load<Jump>, false)), 5, 0.01f);
    EXPECT_EQ(TakeErrors(), "");
}

TEST_F(TweenPluginTest, ATweenFailsWithoutItsOwn) {
    struct Case {
        Tween tween;
        const char* error;
    };
    // In order: the loader declines, Initialize declines, the loader throws, and two plugins want
    // the same hook, of which only one can have it.
    const Case cases[] = {
        {Animate::By(bulb, 1, "light", 1.f).Plugin(&Load<Jump>), "Error from plugin Jump: not by steps"},
        {Animate::To(bulb, 0.5f, "light", 1.f).Plugin(&Load<LongJump>), "LongJump: too short"},
        {Animate::To(bulb, 1, "light", 1.f).Plugin(&Break), "Tween stopped because of exception: broken"},
        {Animate::To(bulb, 1, "light", 1.f).Plugin(&Load<Jump>).Plugin(&Load<LongJump>),
         "Load Plugin: Arithmetic hook required by LongJump already used by Jump."},
    };
    for (const Case& one : cases) {
        Tween tween = one.tween;
        EXPECT_FALSE(tween.Validate());
        EXPECT_EQ(tween.Error(), one.error);
    }
    TakeErrors();
}

TEST_F(TweenPluginTest, CanBeCheckedAgainWhileItRuns) {
    Tween tween = Animate::To(bulb, 1, "light", 10.f).Plugin(&Load<Slide>).Ease(Easing::Linear);
    RunFrames(10);
    // Checking must not read the start again. The light is at 2 by now, and from there to 10
    // halfway would be 6 instead of 5.
    EXPECT_TRUE(tween.Validate());
    RunFrames(15);
    EXPECT_NEAR(bulb.light, 5, 0.01f);
}

TEST_F(TweenPluginTest, ATweenTellsAboutItself) {
    // What stands between the colons is passed on as the property's options, and the name follows.
    Tween tween = Animate::By(bulb, 2, ":Float:light", 3.f).Delay(0.5f);
    RunningTween& running = *tween.Running();
    EXPECT_EQ(running.PropertyOptions(), "Float");
    EXPECT_EQ(running.Property(), "light");
    EXPECT_EQ(running.StartTime() - running.CreationTime(), 0.5);
    // Set after the tween was made but before its delay is over; "from 1" below shows that the
    // start is read only when the tween begins.
    bulb.light = 1;
    RunSeconds(0.6);
    EXPECT_EQ(running.ToString(), "[Tween: By 'light' on 'Bulb: Bulb' from 1 by 3 in 2]");
    Tween next = Animate::To(bulb, 1, "light", 5.f);
    next.Validate();
    // Validated but not yet started, so start and difference are still unknown.
    EXPECT_EQ(next.Running()->ToString(), "[Tween: To 'light' on 'Bulb: Bulb' from ? by ? in 1]");
}

TEST_F(TweenPluginTest, ItsMemoryIsUsedAgainWhenNobodyHoldsIt) {
    const auto move = [&](TweenRecycle recycle) {
        // Returns a bare pointer, so that no Tween holds on to it.
        return Animate::To(bulb, 1, "light", 1.f).Delay(0.5f).Recycle(recycle).Running();
    };
    const RunningTween* first = move(TweenRecycle::All);
    Tween held = Animate::To(bulb, 1, "light", 2.f);
    RunSeconds(2);
    // The first tween was over after 1.5 seconds. Only its address is compared, as the memory
    // belongs to the new tween now.
    const RunningTween* second = move(TweenRecycle::None);
    EXPECT_EQ(second, first);
    EXPECT_EQ(second->Find(&TweenOptions::delay), 0.5f);
    EXPECT_EQ(Animate::To(bulb, 1, "light", 3.f).Running()->Find(&TweenOptions::delay), std::nullopt);
    // The held tween has kept its memory and can still be asked for its state. Using it for
    // another tween throws.
    EXPECT_EQ(held.State(), TweenState::Complete);
    EXPECT_THROW(held.Running()->Use(*held.Running(), TweenMethod::To, {}, "", {}, {}, {}), std::logic_error);
}

TEST_F(TweenPluginTest, NeedsNoPool) {
    Animate::Engine().Defaults().pool = nullptr;
    Animate::On(bulb).To("light", 2.f).Over(0.1f);
    RunSeconds(0.2);
    EXPECT_EQ(bulb.light, 2);
}

using TweenEngineTest = EngineTest;

TEST_F(TweenEngineTest, AnotherEngineCanMoveThem) {
    struct Counting : TweenEngine {
        RunningTween& Add(TweenOptions& parent, TweenMethod method, const TweenTarget& target,
                          std::string_view property, const TweenValue& start,
                          const TweenValue& end) override {
            ++count;
            return TweenEngine::Add(parent, method, target, property, start, end);
        }
        int count = 0;
    };
    // The factory has to be set before Engine is first called, which creates the engine; later it
    // only causes the warning expected below.
    Animate::SetEngineFactory([] { return std::make_unique<Counting>(); });
    auto& engine = dynamic_cast<Counting&>(Animate::Engine());
    // Bulb has no such property, but Add is counted before that is noticed, and no frame runs in
    // which the tween could fail.
    Animate::To(Make<Bulb>(), 1, "nothing", 1.f);
    EXPECT_EQ(engine.count, 1);
    Animate::SetEngineFactory([] { return std::make_unique<TweenEngine>(); });
    EXPECT_EQ(TakeErrors(),
              "[Warning] Setting EngineFactory when Engine has already been created has no effect.\n");
}

}  // namespace
}  // namespace quib
