/*
 * Checks how Dovarozuv plays effects: the events of one or more effects are laid out around an
 * impact, the earliest one starts at once, and the returned timing tells how long they run before
 * the impact (lead) and after it (end). Small components and effects log a word and the frame
 * number into one shared string, which the tests compare with the expected order and frames. Where
 * RunSeconds is used, the numbers fit frames of 0.02 s: an event 0.2 s after a start in frame 1 is
 * logged in frame 11.
 */
#include "presentation/effects/Dovarozuv.h"

#include "core/time/TimeManager.h"
#include "engine/FileTest.h"
#include "presentation/effects/EffectGrid.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {
namespace {

/// A log of events, each with its frame number.
std::string said;

// "hit" in frame 12 becomes "hit12 ". The space ends the number, which is where std::stoi stops
// reading it.
void Say(const std::string& what) {
    said += what + std::to_string(World::Current().time.Frame()) + " ";
}

// Empties the log in the same step, so that the next check sees only later events.
std::string Take() {
    return std::exchange(said, "");
}

class Ring : public SpecialEffect {
public:
    float Duration() const override { return duration; }
    // Not a coroutine: the word is logged during the call itself and the returned routine is
    // empty, so the logged frame is the one in which the effect was set off.
    Routine Perform(EffectTarget) override {
        Say(word);
        return {};
    }
    std::string word;
    float duration = 0;

    BOOST_DESCRIBE_CLASS(Ring, (SpecialEffect), (word, duration), (), ())
};
REGISTER_ASSET(Ring)

/// An effect's object, which logs its place.
class Puff : public Component {
protected:
    void OnEnabled() override {
        const glm::vec3 place = Owner().transform.WorldPosition();
        // The coordinates are cut to whole numbers and run together; a place of (5, 6) in frame 6
        // reads "puff56@6". The @ keeps place and frame apart.
        Say("puff" + std::to_string(int(place.x)) + std::to_string(int(place.y)) + "@");
    }
    BOOST_DESCRIBE_CLASS(Puff, (Component), (), (), ())
};
REGISTER_COMPONENT(Puff)

class BlinkEffect : public Effect {
public:
    EffectContext CreateContext(const EffectTarget& target) override {
        EffectContext context = Effect::CreateContext(target);
        // The length of 0.25 s counts for the timing: with a blinkDelay of 0.5 the end is 0.75.
        CreateEvent(blinkDelay, 0.25f, context);
        return context;
    }
    // Lets the base class play its events first, then offers its own with the same blinkDelay that
    // CreateContext used. The result of AddEvent tells whether the blink is due in this call.
    float Perform(EffectContext& context) override {
        float nextDelay = Effect::Perform(context);
        if (AddEvent(blinkDelay, nextDelay, context)) Say("blink");
        return nextDelay;
    }
    float blinkDelay = 0;

    BOOST_DESCRIBE_CLASS(BlinkEffect, (Effect), (blinkDelay), (), ())
};
REGISTER_VALUE(BlinkEffect, Effect)

class Fighter : public Component {
public:
    // Waits as an attacker's own code would: "hit" marks the impact and "over" the end counted
    // from there. The effect is used only before the first wait.
    Routine Strike(Effect* effect) {
        const EffectTiming timing = Dovarozuv::Perform(*effect, *this);
        co_await Wait::ForSeconds(timing.lead);
        Say("hit");
        co_await Wait::ForSeconds(timing.end);
        Say("over");
    }
    Effect effect;
    BOOST_DESCRIBE_CLASS(Fighter, (Component), (effect), (), ())
};
REGISTER_COMPONENT(Fighter)

/// Stands on a grid with cells of 10 units.
class Walker : public Component, public EffectGrid {
public:
    std::optional<glm::ivec2> EffectCoords() const override { return coords; }
    glm::ivec2 EffectDirection() const override { return {0, 1}; }
    glm::vec3 EffectPoint(glm::ivec2 cell) const override { return {cell * 10, 0}; }
    // Ignores the given object and makes an empty one, so no Puff logs anything. The direction is
    // kept in z, where {0, 1} gives 2, {1, 0} gives 1 and no direction gives 0.
    Object& InstantiateEffect(const Object&, glm::ivec2 cell, glm::ivec2 direction) override {
        Object& made = Object::Create("made");
        made.transform.SetLocalPosition({cell, direction.x + 2 * direction.y});
        last = &made;
        return made;
    }
    glm::vec3 Last() const { return last->transform.LocalPosition(); }

    std::optional<glm::ivec2> coords{{3, 4}};
    Ref<Object> last;
    BOOST_DESCRIBE_CLASS(Walker, (Component), (), (), ())
};
REGISTER_COMPONENT(Walker)

class DovarozuvTest : public FileTest {
protected:
    DovarozuvTest() {
        // The log outlives a single test, and words left in it by an earlier one would spoil the
        // comparisons.
        said.clear();
        Write("puff.json", R"({"name": "puff", "components": [{"class": "Puff"}]})");
    }
    /// An effect with these words and delays: {{"tick", -0.1f}, ...}
    Effect Rings(std::vector<std::pair<std::string, float>> events) {
        Effect effect;
        for (const auto& [word, delay] : events) {
            // The word is used both as file name and as JSON text, so it must not need escaping.
            Write(word + ".json", R"({"class": "Ring", "word": ")" + word + "\"}");
            effect.specialEffects.push_back({Assets::Get<SpecialEffect>(word + ".json"), delay});
        }
        return effect;
    }
    Fighter& fighter = Make<Fighter>();
};

TEST_F(DovarozuvTest, ItBeginsWithTheEarliestEventAndSaysWhenTheImpactIs) {
    Effect effect = Rings({{"late", 0.2f}, {"early", -0.1f}});
    // Changes the loaded asset that the effect refers to. The event at 0.2 s then lasts until 1.2
    // s, which becomes the end.
    Assets::Get<Ring>("late.json")->duration = 1;
    effect.instantiate = {Assets::Get<Object>("puff.json")};
    effect.instantiateDelay = -0.3f;
    const EffectTiming timing = Dovarozuv::Perform(effect, fighter);
    EXPECT_FLOAT_EQ(timing.lead, 0.3f);
    EXPECT_FLOAT_EQ(timing.end, 1.2f);
    EXPECT_EQ(Take(), "puff00@1 ");
    RunSeconds(1);
    EXPECT_EQ(Take(), "early11 late26 ");
}

TEST_F(DovarozuvTest, WithNothingToDoItTakesNoTime) {
    Effect effect;
    effect.instantiateDelay = -1;
    // Neither the missing object at -1 nor the missing special effect at 5 may stretch the timing.
    effect.specialEffects = {{nullptr, 5.0f}};
    const EffectTiming timing = Dovarozuv::Perform(effect, fighter);
    EXPECT_EQ(timing.lead, 0);
    EXPECT_EQ(timing.end, 0);
}

/// At any frame rate and time scale, a blow lands in the frame in which it is seen.
TEST_F(DovarozuvTest, EventsComeInTheSameFrameAsAWaitForTheirTime) {
    fighter.effect = Rings({{"a", -0.41f}, {"b", -0.3f}, {"c", -0.17f}, {"impact", 0}, {"last", 0.33f}});
    Tracked pace;
    for (float scale : {1.0f, 0.3f, 0.07f}) {
        TimeManager::SetTimeScale(pace, scale, 0);
        // The steps differ widely: at scale 0.07 a frame of 1/60 s moves the game by about 0.0012
        // s, while at full scale one of 0.25 s covers both "b" (0.11 s after the start) and "c"
        // (0.24 s).
        for (double frame : {1 / 60.0, 1 / 47.0, 0.04, 0.1, 0.25}) {
            fighter.Start(fighter.Strike(&fighter.effect));
            while (said.find("over") == std::string::npos)
                world.RunFrame(frame);
            // Reads the number behind the first occurrence of a word, so the word must be in the
            // log and must not be part of an earlier one.
            auto frameOf = [](const std::string& what) {
                return std::stoi(said.substr(said.find(what) + what.size()));
            };
            EXPECT_EQ(frameOf("impact"), frameOf("hit")) << scale << ", " << frame << ": " << said;
            // The wait started in the frame of the blow, which is up to a frame after the impact.
            EXPECT_LE(frameOf("last"), frameOf("over")) << said;
            EXPECT_GE(frameOf("last") + 1, frameOf("over")) << said;
            said.clear();
        }
    }
}

TEST_F(DovarozuvTest, SeveralEffectsShareOneImpact) {
    Effect first = Rings({{"a", -0.5f}, {"b", 0.1f}}), second = Rings({{"c", -0.2f}}),
           third = Rings({{"d", 0.3f}});
    const EffectTarget target = EffectTarget::From(fighter);
    // The longest lead, 0.5 s, counts for all three, so "c" at -0.2 comes 0.3 s after the start:
    // 15 frames after frame 1.
    const EffectTiming timing = Dovarozuv::Perform(first.CreateContext(target), second.CreateContext(target),
                                                   third.CreateContext(target));
    EXPECT_FLOAT_EQ(timing.lead, 0.5f);
    EXPECT_FLOAT_EQ(timing.end, 0.3f);
    RunSeconds(1);
    EXPECT_EQ(Take(), "a1 c16 b31 d41 ");
}

TEST_F(DovarozuvTest, ClassesAddEventsOfTheirOwn) {
    BlinkEffect effect;
    // Assigns only the Effect part of the object; the fields of BlinkEffect keep their values.
    static_cast<Effect&>(effect) = Rings({{"a", 0}});
    effect.blinkDelay = 0.5f;
    EXPECT_FLOAT_EQ(Dovarozuv::Perform(effect, fighter).end, 0.75f);
    RunSeconds(1);
    EXPECT_EQ(Take(), "a1 blink26 ");
}

TEST_F(DovarozuvTest, AnEffectOutlivesItsOwner) {
    fighter.effect = Rings({{"a", 0.04f}});
    fighter.effect.instantiate = {Assets::Get<Object>("puff.json")};
    fighter.effect.instantiateDelay = 0.1f;
    fighter.Owner().transform.SetLocalPosition({5, 6, 0});
    Dovarozuv::Perform(fighter.effect, fighter);
    // Both events are still to come at this point, so they must do without the fighter, and the
    // puff must appear where the fighter stood.
    fighter.Owner().Destroy();
    RunSeconds(1);
    EXPECT_EQ(Take(), "a3 puff56@6 ");
}

TEST_F(DovarozuvTest, OnAGridItPlaysInTheCell) {
    auto& walker = Make<Walker>();
    Effect effect;
    effect.instantiate = {Assets::Get<Object>("puff.json")};
    Dovarozuv::Perform(effect, walker);
    EXPECT_EQ(walker.Last(), glm::vec3(3, 4, 0));
    effect.rotateToDirection = true;
    Dovarozuv::Perform(effect, walker);
    EXPECT_EQ(walker.Last(), glm::vec3(3, 4, 2));
    Dovarozuv::Perform(effect, EffectTarget::From(walker, {7, 8}, {1, 0}));
    EXPECT_EQ(walker.Last(), glm::vec3(7, 8, 1));
    // A free point replaces the cell. Last() changes only through InstantiateEffect, so the object
    // still has to come from the walker.
    Dovarozuv::Perform(effect, EffectTarget::From(walker, glm::vec3(1, 2, 3)));
    EXPECT_EQ(walker.Last(), glm::vec3(1, 2, 3));

    EXPECT_EQ(Take(), "");
    effect.instantiateDelay = 0.1f;
    Dovarozuv::Perform(effect, EffectTarget::From(walker, {1, 2}));
    // Once the walker has no cell, the real puff is expected instead of the walker's empty object.
    // It appears at EffectPoint({1, 2}), which is (10, 20).
    walker.coords.reset();  // killed and removed from the grid
    RunSeconds(0.2);
    EXPECT_EQ(Take(), "puff1020@6 ");
}

TEST_F(DovarozuvTest, ASecondSequencerIsDestroyed) {
    auto& first = Make<Dovarozuv>();
    // A Ref becomes false when its object is gone, so it can be checked after the component was
    // destroyed; a plain reference could not.
    Ref<Dovarozuv> second = &Make<Dovarozuv>();
    EXPECT_EQ(Dovarozuv::Instance(), &first);
    RunFrames(1);
    EXPECT_FALSE(second);
    // An inactive sequencer must not swallow effects. One frame has already run, so 0.1 s later is
    // frame 2 + 5 = 7.
    first.Owner().SetActive(false);
    Effect effect = Rings({{"a", 0.1f}});
    Dovarozuv::Perform(effect, fighter);
    RunSeconds(0.2);
    EXPECT_EQ(Take(), "a7 ");
}

}  // namespace
}  // namespace quib
