/*
 * Compares small math helpers with results worked out by hand: the nearest point on a segment, a
 * step towards a target, normalizing, a spring and an envelope over time. Results that binary
 * fractions can't hold exactly get a tolerance, the others are compared exactly. The last test
 * takes another way: it writes a scene file whose component has such types as fields, loads it
 * into the world and looks at what arrived in them.
 */
#include <glm/geometric.hpp>

#include "core/math/Envelope.h"
#include "core/math/Line.h"
#include "core/math/Range.h"
#include "core/math/Spring.h"
#include "core/math/Vectors.h"
#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

TEST(LineTest, TheClosestPointStaysOnTheLine) {
    const Line line = Line::Segment({0, 0, 0}, {3, 4, 0});
    EXPECT_EQ(line.length, 5);
    // The point lies 10 * 0.6 = 6 along the direction (0.6, 0.8), beyond the length of 5, so the
    // end is the answer. The next one lies 3 along it, which gives (1.8, 2.4).
    EXPECT_LT(glm::distance(line.ClosestPointTo({10, 0, 0}), {3, 4, 0}), 1e-6f);
    EXPECT_LT(glm::distance(line.ClosestPointTo({5, 0, 0}), {1.8f, 2.4f, 0}), 1e-6f);
    // Points before the start give the start itself. A segment without length has no direction,
    // yet has to give its one point and not NaN.
    EXPECT_EQ(line.ClosestPointTo({-1, -1, 0}), glm::vec3(0));
    EXPECT_EQ(Line::Segment({1, 2, 0}, {1, 2, 0}).ClosestPointTo({9, 9, 9}), glm::vec3(1, 2, 0));
}

TEST(MathTest, MovesTowardsATarget) {
    // Starts as true so that the first call has to write false, not just leave it alone.
    bool reached = true;
    EXPECT_EQ(MoveTowards({0, 0, 0}, {0, 4, 0}, 3, reached), glm::vec3(0, 3, 0));
    EXPECT_FALSE(reached);
    // A step exactly as long as the way left counts as reaching the target, and so does no step at
    // all when already there.
    EXPECT_EQ(MoveTowards({0, 3, 0}, {0, 4, 0}, 1, reached), glm::vec3(0, 4, 0));
    EXPECT_TRUE(reached);
    MoveTowards({1, 1, 1}, {1, 1, 1}, 0, reached);
    EXPECT_TRUE(reached);
}

TEST(MathTest, WithoutLengthThereIsNoDirection) {
    EXPECT_EQ(Normalized(glm::vec2(0)), glm::vec2(0));
    EXPECT_EQ(Normalized(glm::vec3(0, 0, -3)), glm::vec3(0, 0, -1));
}

TEST(SpringTest, FollowsWithoutFlyingApart) {
    SpringImplicitFloat spring;
    spring.target = 1;
    // The numbers are those of an implicit step with omega 5 and damping 1: omega * dt is 0.5, its
    // square 0.25, and the divisor 1 + 2 * 0.5 + 0.25 = 2.25.
    EXPECT_FLOAT_EQ(spring.Step(0.1f), 0.25f / 2.25f);
    EXPECT_FLOAT_EQ(spring.velocity, 2.5f / 2.25f);
    spring.Reset(0);
    // Reset takes the target along with the value, so the target has to be set after it. The drag
    // spring below rests at 4 for the same reason.
    spring.target = 1;
    // A step of 1000 s would make an explicit spring explode. This one ends just short of its
    // target.
    EXPECT_NEAR(spring.Step(1000), 0.9996f, 1e-4f);

    SpringImplicitVector2 drag;
    drag.Reset({4, 4});
    EXPECT_EQ(drag.Step(0.1f), glm::vec2(4));
    drag.target = {5, 3};
    EXPECT_EQ(drag.Step(0), glm::vec2(4));
}

TEST(EnvelopeTest, RisesFallsStaysAndFades) {
    struct Case {
        Envelope envelope;
        float seconds;
        std::optional<float> level;
    };
    // After a delay of 1 s it lasts 2 s and peaks at 4. Half the peak is held, and rising, falling
    // and fading take a quarter of the 2 s each, so 1.25 s is halfway up: 2.
    const Envelope hit{1, 2, 4, 0.5f, 0.25f, 0.25f, 0.25f};
    // The held level is twice the peak. The strength of 1 limits the higher of the two, so the
    // peak at 0.25 s is only 0.5.
    const Envelope swelling{0, 1, 1, 2, 0.25f, 0.25f, 0};
    const Envelope even{0, 1, 3, 1, 0, 0, 0};
    for (const Case& one : {
             Case{hit, -0.1f, {}},
             Case{hit, 0.5f, 0},
             Case{hit, 1.25f, 2},  // rises
             Case{hit, 1.75f, 3},  // falls to the level
             Case{hit, 2.25f, 2},  // stays
             Case{hit, 2.75f, 1},  // fades
             Case{hit, 3.1f, {}},
             Case{swelling, 0.25f, 0.5f},
             Case{swelling, 0.5f, 1},
             Case{swelling, 1, 1},
             Case{even, 0, 3},
             Case{even, 1, 3},
             Case{{}, 0, {}},
         }) {
        const std::optional<float> level = one.envelope.Evaluate(one.seconds);
        ASSERT_EQ(level.has_value(), one.level.has_value()) << one.seconds;
        EXPECT_FLOAT_EQ(level.value_or(0), one.level.value_or(0)) << one.seconds;
    }
    const Envelope::Instance started = hit.Start(10);
    // A started envelope takes points in time, not seconds since its start: 11.25 is 1.25 s in.
    // Before the start it gives 0, where the envelope itself gives nothing.
    EXPECT_EQ(started.Evaluate(9), 0);
    EXPECT_EQ(started.Evaluate(11.25f), 2);
    EXPECT_EQ(started.Evaluate(14), std::nullopt);
}

class Shaker : public Component {
public:
    Range stagger{1, 2};
    Envelope shape;
    SpringImplicitVector2 spring;

private:
    BOOST_DESCRIBE_CLASS(Shaker, (Component), (stagger, shape, spring), (), ())
};
REGISTER_COMPONENT(Shaker)

class MathDataTest : public FileTest {};

TEST_F(MathDataTest, MathTypesAreReadFromFiles) {
    Write("shaker.json", R"([{"name": "it", "components": [{"class": "Shaker",
        "stagger": {"max": 3, "steps": 1}, "shape": {"strength": 2, "release": 0.5},
        "spring": {"omega": 35}}]}])");
    world.scenes.Load("shaker.json");
    RunFrames(1);
    const auto* shaker = world.scenes.FindFirst<Shaker>();
    ASSERT_TRUE(shaker);
    // The file leaves out the minimum, so the component's own 1 stays. One step between 1 and 3
    // allows 1, 2 and 3, and 1.9 goes to 2.
    EXPECT_EQ(shaker->stagger.min, 1);
    EXPECT_EQ(shaker->stagger.RoundToSteps(1.9f), 2);
    EXPECT_EQ(shaker->shape.release, 0.5f);
    EXPECT_EQ(shaker->spring.omega, 35);
}

}  // namespace
}  // namespace quib
