/*
 * Plays random games with tweens, in which each move or event of one may start, end or forget
 * others or destroy a target, to reach orders of events that are hard to think of. Fly seeds the
 * world's random numbers and runs frames; writes to a height and events call DoSomething, which
 * acts on one of six shared kites and may thereby cause further calls. A second phase without
 * deeds lets the remaining tweens end, and then each surviving kite compares the tweens it began
 * with the ends it heard of.
 */
#include "engine/EngineTest.h"
#include "engine/basics/Random.h"
#include "tween/Animate.h"

namespace quib {
namespace {

/// Jumps to the end of each half.
class Gusts : public ITweenArithmeticPlugin {
    // The difference isn't used: ValueAtPosition ignores it and jumps from start to end at half
    // time.
    TweenValue DiffValue(const TweenValue&, const TweenValue&) override { return 0.0f; }
    TweenValue EndValue(const TweenValue& start, const TweenValue&) override { return start; }
    TweenValue ValueAtPosition(const TweenValue& start, const TweenValue& end, const TweenValue&,
                               float position) override {
        return position < 0.5f ? start : end;
    }
};

PluginResult LoadGusts(RunningTween&, bool, void*) {
    return PluginResult::Load(std::make_shared<Gusts>());
}

/// Whenever a tween moves a kite or calls it, something random happens to some kite: it gets another tween,
/// its tweens end in some way or are forgotten, its time scale changes, or it dies.
class Kite : public Component {
public:
    static void Fly(int seed) {
        World::Current().random.Seed(seed);
        kites.assign(6, nullptr);
        for (int frame = 0; frame < 60; ++frame) {
            deedsLeft = 40;  // or they would multiply forever
            DoSomething();
            World::Current().RunFrame(0.02);
        }
        deedsLeft = 0;
        // The last scale may have been near 0. A tween takes at most 0.3 seconds after a delay of
        // 0.1, so the 60 frames, 1.2 seconds at normal speed, let each one end.
        World::Current().time.SetScale(1);
        for (int frame = 0; frame < 60; ++frame)
            World::Current().RunFrame(0.02);
        for (const Ref<Kite>& kite : kites)
            if (kite) kite->Land();
    }

    float Height() const { return height; }
    void SetHeight(float value) {
        EXPECT_TRUE(IsAlive());
        height = value;
        DoSomething();
    }

private:
    void Hear(const TweenEventArgs& args) {
        // Relies on Complete and Error being the last events. The count comes before the deed,
        // since that may destroy this very kite.
        if (args.event >= TweenEvent::Complete) ++endings;
        DoSomething();
    }

    /// By now each of its tweens must have ended, and reported it once.
    void Land() {
        EXPECT_FALSE(Animate::Has(this));
        // Tested for equality, so that a missing end fails as well as one reported twice.
        EXPECT_EQ(endings, begun);
        DestroyNow();
    }

    static void DoSomething() {
        if (deedsLeft-- <= 0) return;
        Random& random = World::Current().random;
        // The reference stays valid through nested deeds because the vector keeps its size during
        // a game, though the kite in it may die. The handle below is a copy, so clearing the list
        // doesn't affect it.
        Ref<Kite>& kite = RandomKite();
        Tween any = kite->tweens.empty() ? Tween() : kite->tweens[random.Range(0, int(kite->tweens.size()))];
        switch (random.Range(0, 16)) {
            case 0: kite->DestroyNow(); break;
            case 1: World::Current().time.SetScale(random.Range(0.f, 2.f)); break;
            case 2: Animate::Stop(kite); break;
            case 3: Animate::Finish(kite); break;
            case 4: Animate::Cancel(kite); break;
            case 5: any.Stop(); break;
            case 6: any.Finish(); break;
            case 7: any.Cancel(); break;
            case 8: any.Validate(true); break;
            case 9: kite->tweens.clear(); break;  // their memory is used again
            default: kite->Rise();
        }
    }

    static Ref<Kite>& RandomKite() {
        Ref<Kite>& kite = kites[World::Current().random.Range(0, int(kites.size()))];
        if (!kite) kite = &Object::Create("kite").Add<Kite>();
        return kite;
    }

    void Rise() {
        using enum TweenOverwrite;
        static constexpr TweenOverwrite overwrites[] = {Default, Immediate, None, Finish | All | OnStart,
                                                        Cancel | Overlapping | OnInitialize};
        static constexpr TweenTiming timings[] = {TweenTiming::Default, TweenTiming::Physics,
                                                  TweenTiming::Menu, TweenTiming::PostUpdate};
        Random& random = World::Current().random;
        ++begun;
        // The group's chain doesn't return the tween, so the callback hands it out. Without it the
        // listeners below would be missing and its end would go uncounted.
        Tween tween;
        if (random.Range(0, 2))
            tween = Animate::To(*this, random.Range(0.01f, 0.3f), "height", 5.f);
        else
            Animate::On(*this).Over(0.2f).Plugin(&LoadGusts).To("height", 5.f, [&](Tween one) {
                tween = one;
            });
        tweens.push_back(tween.Delay(random.Range(0.f, 0.1f))
                             .Overwrite(overwrites[random.Range(0, 5)])
                             .Timing(timings[random.Range(0, 4)])
                             .OnInitialize(this, &Kite::Hear)
                             .OnStart(this, &Kite::Hear)
                             .OnUpdate(this, &Kite::Hear)
                             .OnComplete(this, &Kite::Hear)
                             .OnError(this, &Kite::Hear));
    }

    static inline std::vector<Ref<Kite>> kites;
    static inline int deedsLeft = 0;

    float height = 0;
    int begun = 0;
    int endings = 0;
    std::vector<Tween> tweens;

    BOOST_DESCRIBE_CLASS(Kite, (Component), (), (), ())
};
REGISTER_COMPONENT(Kite)

class WildTweensTest : public EngineTest {};

TEST_F(WildTweensTest, EachEndsOnceInRandomGames) {
    Animate::EnableAccess<&Kite::Height, &Kite::SetHeight>("height");
    // Ends at the first failing seed, whose number the trace adds to the failure message.
    for (int seed = 0; seed < 40 && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        Kite::Fly(seed);
    }
}

}  // namespace
}  // namespace quib
