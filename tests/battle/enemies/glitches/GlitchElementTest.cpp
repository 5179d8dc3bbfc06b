/*
 * Checks that an illusion covers the monster in its cell: the monster neither strikes nor takes
 * damage until the illusion is gone, which either a cleaning blow or a hero walking in can bring
 * about.
 */
#include "battle/enemies/glitches/GlitchElement.h"

#include "battle/enemies/EnemyTest.h"

namespace quib {
namespace {

class GlitchElementTest : public EnemyTest {
protected:
    GlitchElement& PlaceIllusion(glm::ivec2 coords) {
        auto& illusion =
            Object::Create("Illusion", &grid->Owner()).Add<GlitchElement>([](GlitchElement& one) {
                one.Owner().Add<HitpointsModule>(
                    [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 1; });
            });
        At(coords).AddElement(illusion);
        return illusion;
    }
};

TEST_F(GlitchElementTest, AMonsterBelowAnIllusionWaitsUntilThatIsGone) {
    EnemyElement& monster = PlaceMonster({2, 3});
    GlitchElement& illusion = PlaceIllusion({2, 3});
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 0);
    // The illusion is in the same cell, so this blow must not reach the monster; the same blow
    // costs it 5 once the illusion has gone.
    monster.ReceiveAttack({.damage = 5});
    EXPECT_EQ(HitpointsLost(monster), 0);
    illusion.ReceiveAttack({.damage = 1, .damageType = DamageType::CleanGlitch});
    // Gives the illusion time to disappear before the monster is struck again.
    RunSeconds(1);
    monster.ReceiveAttack({.damage = 5});
    EXPECT_EQ(HitpointsLost(monster), 5);
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 5);
}

TEST_F(GlitchElementTest, AHeroWhoWalksIntoAnIllusionEndsIt) {
    const Ref<GlitchElement> illusion = &PlaceIllusion({2, 3});
    Plan(*quib, {{0, 1}});
    EndTurn();
    EXPECT_EQ(quib->MainCell(), &At({2, 3}));
    EXPECT_FALSE(illusion);
}

}  // namespace
}  // namespace quib
