#include "battle/enemies/glitches/GlitchElement.h"

#include "battle/enemies/EnemyTest.h"

namespace quib {
namespace {

using GlitchElementTest = EnemyTest;

TEST_F(GlitchElementTest, AMonsterBelowAnIllusionWaitsUntilThatIsGone) {
    EnemyElement& monster = PlaceMonster({2, 3});
    auto& illusion = Object::Create("Illusion", &grid->Owner()).Add<GlitchElement>([](GlitchElement& one) {
        one.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 1; });
    });
    At({2, 3}).AddElement(illusion);
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 0);
    monster.ReceiveAttack({.damage = 5});
    EXPECT_EQ(HitpointsLost(monster), 0);
    illusion.ReceiveAttack({.damage = 1, .damageType = DamageType::CleanGlitch});
    RunSeconds(1);
    monster.ReceiveAttack({.damage = 5});
    EXPECT_EQ(HitpointsLost(monster), 5);
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 5);
}

}  // namespace
}  // namespace quib
