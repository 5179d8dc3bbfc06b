#include "battle/enemies/shadows/ShadowElement.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/grid/signals/Signals.h"

namespace quib {
namespace {

TEST_F(EnemyTest, AShadowStepsOutWhereNobodyStandsAndTellsOfIt) {
    struct Listener : Tracked, ISignalRecipient<TriggerSignal> {
        void Receive(TriggerSignal&) override { ++count; }
        int count = 0;
    } listener;
    EnemyElement& owner = PlaceMonster({4, 4});
    auto& shadow = Object::Create("Shadow", &grid->Owner()).Add<ShadowElement>([&](ShadowElement& shadow) {
        shadow.enemyProfile = &profile;
        shadow.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 20; });
    });
    At({4, 3}).AddElement(shadow);
    Signals::ConnectSignal<TriggerSignal>(shadow, listener);
    ASSERT_EQ(shadow.Target(), &owner);
    EXPECT_FALSE(shadow.MainCell()) << "it hides in him";
    for (const glm::ivec2 side : GridTraversal::CardinalDirections)
        PlaceMonster(glm::ivec2(4, 4) + side);

    owner.ReceiveAttack({.damage = 1});
    RunFrames(3);
    ASSERT_TRUE(shadow.MainCell());
    EXPECT_EQ(shadow.MainCell()->Elements().size(), 1u);
    EXPECT_EQ(listener.count, 1);
}

}  // namespace
}  // namespace quib
