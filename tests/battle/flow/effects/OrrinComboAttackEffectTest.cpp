/*
 * The effect must displace Quib while it runs (10 frames) and put him back exactly on his cell's
 * point by frame 60. A copy of the world's random generator, taken before, must still yield the
 * same next value afterwards.
 */
#include "battle/flow/effects/OrrinComboAttackEffect.h"

#include "battle/flow/HeroTest.h"
#include "engine/basics/Random.h"

namespace quib {
namespace {

using OrrinComboAttackEffectTest = HeroTest;

TEST_F(OrrinComboAttackEffectTest, DartingAroundDecidesNothingElse) {
    OrrinComboAttackEffect effect;
    effect.duration = 0.3f;
    effect.movementOffset = {1, 2};
    Random untouched = world.random;
    quib->Start(effect.Perform(EffectTarget::From(*quib)));
    RunFrames(10);
    EXPECT_NE(quib->Owner().transform.LocalPosition(), grid->LocalPointForCell(*quib->MainCell()));
    RunFrames(50);
    EXPECT_EQ(quib->Owner().transform.LocalPosition(), grid->LocalPointForCell(*quib->MainCell()));
    EXPECT_EQ(world.random.Value(), untouched.Value()) << "how often they dart depends on the frame rate";
}

}  // namespace
}  // namespace quib
