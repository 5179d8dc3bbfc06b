/*
 * Checks how a range rounds to steps, clamps, turns positions into values and back, and picks at
 * random. The steps are those between the two ends, so 0 leaves just the ends, and -1 turns
 * stepping off. The random picks draw from the world's generator, which is why the fixture needs
 * an engine and a test can seed the outcome.
 */
#include "core/math/Range.h"

#include <cmath>
#include <map>

#include "engine/EngineTest.h"
#include "engine/basics/Random.h"

namespace quib {
namespace {

class RangeTest : public EngineTest {};

TEST_F(RangeTest, RoundsToItsSteps) {
    struct Case {
        Range range;
        float value, rounded;
    };
    // One step between the ends makes three values: 0, 5 and 10. A value of 7.5 is 1.5 steps,
    // which rounds to the even 2 and gives 10.
    const Range threeSteps{0, 10, 1};
    for (const Case& one : {
             Case{threeSteps, 2.5f, 0},  // halves round to the even step
             Case{threeSteps, 7.5f, 10}, Case{threeSteps, 12, 10},
             Case{threeSteps, 13, 15},                              // works beyond the ends, too
             Case{{0, 10, -1}, 2.5f, 2.5f}, Case{{3, 3, 2}, 7, 3},  // ranges without width
         })
        EXPECT_EQ(one.range.RoundToSteps(one.value), one.rounded) << one.value;
    EXPECT_EQ((Range{2, 6}).ValueAt(0.25f), 3);
}

TEST_F(RangeTest, ClampsValuesAndPositions) {
    const Range range{10, 20};
    EXPECT_EQ(range.Clamp(5), 10);
    EXPECT_EQ(range.Clamp(25), 20);
    EXPECT_EQ(range.PositionClamped(15), 0.5f);
    EXPECT_EQ(range.PositionClamped(25), 1);
    // Dividing by the width would be 0 / 0 here.
    EXPECT_EQ((Range{3, 3}).PositionClamped(3), 0) << "a number in any case";
}

TEST_F(RangeTest, PicksEachStepEquallyOften) {
    std::map<float, int> picked;
    // Two steps between the ends make four values, 1, 4/3, 5/3 and 2, each due 1000 times.
    // Rounding an even spread from 1 to 2 would pick the ends half as often.
    for (int i = 0; i < 4000; ++i)
        ++picked[Range{1, 2, 2}.Random()];
    ASSERT_EQ(picked.size(), 4);
    for (auto [step, count] : picked)
        EXPECT_NEAR(count, 1000, 150) << step;
    EXPECT_EQ(picked.begin()->first, 1);
    EXPECT_EQ(picked.rbegin()->first, 2);
    EXPECT_EQ((Range{4, 4, 3}).Random(), 4);

    constexpr uint64_t givesOne = 0x31628af67b2131ab;  // a seed whose first draw is the largest possible
    // Even the largest draw has to end exactly at the maximum, neither short of it nor a step
    // beyond, whether the range is continuous, has only ends or has a middle.
    for (int steps : {-1, 0, 1}) {
        world.random.Seed(givesOne);
        EXPECT_EQ((Range{0, 1, steps}).Random(), 1) << steps;
    }
}

}  // namespace
}  // namespace quib
