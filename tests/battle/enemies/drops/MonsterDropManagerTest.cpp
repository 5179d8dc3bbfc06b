/*
 * Checks what the drop manager reports about the latest death and when it complains about a
 * missing counter. Both tests add the manager to the battle's own object and then ask it directly.
 */
#include "battle/enemies/drops/MonsterDropManager.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/enemies/drops/ITargetProvider.h"
#include "battle/grid/hitpoints/DropModule.h"

namespace quib {
namespace {

struct Counter : ITargetProvider {
    glm::vec3 GetTarget() const override { return {0, 0, 0}; }
};

using MonsterDropManagerTest = EnemyTest;

TEST_F(MonsterDropManagerTest, SaysWhetherTheLastDeathHadHealth) {
    Object& original = Object::Create("heart");
    original.SetActive(false);
    Counter counter;
    auto& drops = battle.Owner().Add<MonsterDropManager>(
        [&](MonsterDropManager& drops) { drops.healthDrop = &original.Add<DropEffect>(); });
    drops.RegisterProvider(MonsterDropManager::TargetType::Health, counter);
    // Three health must turn the answer on and zero must turn it off again, so a value left over
    // from the first death fails the second round.
    for (const int health : {3, 0}) {
        PlaceMonster({4, 4}, [&](EnemyElement& monster) {
            monster.Owner().Add<DropModule>([&](DropModule& module) { module.guaranteed.health = health; });
        }).ReceiveAttack({.damage = 100});
        EXPECT_EQ(drops.HealThisTurn(), health > 0);
    }
    // The counter is a local of this test, so the manager must let go of it before it is
    // destroyed.
    drops.RemoveProvider(counter);
}

TEST_F(MonsterDropManagerTest, OnlyTheEndOfALevelMayTakeTheCountersAway) {
    auto& drops = battle.Owner().Add<MonsterDropManager>();
    // With no provider registered the throw fails, and before the level end is claimed it also has
    // to leave an error.
    EXPECT_FALSE(drops.ThrowPower(nullptr, At({4, 4})));
    EXPECT_NE(TakeErrors(), "");
    battle.ClaimLevelEnd();
    EXPECT_FALSE(drops.ThrowPower(nullptr, At({4, 4})));
    EXPECT_EQ(TakeErrors(), "");
}

}  // namespace
}  // namespace quib
