/*
 * Checks a fire that burns heroes on its cell, goes out after some turns and can be quenched by
 * the right mix of damage types. The tests light it with fixed data and read its effect from lost
 * hitpoints and from whether it still has a cell.
 */
#include "battle/enemies/bosses/blubmere/DragonFireElement.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/grid/traversal/FindPath.h"

namespace quib {
namespace {

class DragonFireElementTest : public EnemyTest {
protected:
    DragonFireElement& LightFire(glm::ivec2 coords) {
        auto& fire = Object::Create("Fire", &grid->Owner()).Add<DragonFireElement>([](auto& fire) {
            fire.burnTurns = 3;
            fire.damage = 7;
            fire.damageType = DamageType::Burn;
            fire.quenchWith = DamageType::Clean | DamageType::Boss;
        });
        At(coords).AddElement(fire);
        return fire;
    }
};

TEST_F(DragonFireElementTest, BurnsHeroesWhoStandInItOrEnterIt) {
    LightFire({2, 2});
    // Nothing has run since the fire was lit, so it burns whoever is already there at once.
    EXPECT_EQ(HitpointsLost(*quib), 7);
    LightFire({6, 5});
    EXPECT_EQ(HitpointsLost(*guest), 0);
    // The straight way from (6, 6) has three cells; going round the fire takes five, the start
    // included.
    EXPECT_EQ(CoordsOf(GridTraversal::FindPath(*guest, *guest->MainCell(), &At({6, 4}))).size(), 5u)
        << "nobody is led through it";
    Plan(*guest, {{0, -1}});
    EndTurn();
    EXPECT_EQ(HitpointsLost(*guest), 7);
}

TEST_F(DragonFireElementTest, BurnsForSomeTurnsSinceItWasLitLast) {
    const Ref<DragonFireElement> fire = &LightFire({0, 0});
    EndTurn();
    EndTurn();
    // Sets the three turns going anew: the fire outlasts two turns before and two after, and ends
    // with the third.
    fire->Refresh();
    EndTurn();
    EndTurn();
    EXPECT_TRUE(fire && fire->MainCell());
    EndTurn();
    EXPECT_FALSE(fire && fire->MainCell());
}

TEST_F(DragonFireElementTest, OnlyAllItsDamageTypesTogetherPutItOut) {
    DragonFireElement& fire = LightFire({0, 0});
    EXPECT_EQ(fire.ReceiveAttack({.damage = 99, .damageType = DamageType::Clean}), DamageResult::Ignored);
    const DamageType enough = DamageType::Clean | DamageType::Boss | DamageType::Stun;
    // The blow carries no damage, since only its types matter, and one type too many does no harm.
    // The probe gives the same answer but leaves the fire burning.
    EXPECT_EQ(fire.ReceiveAttack({.damageType = enough, .isProbe = true}), DamageResult::Died);
    EXPECT_TRUE(fire.MainCell());
    EXPECT_EQ(fire.ReceiveAttack({.damageType = enough}), DamageResult::Died);
    EXPECT_FALSE(fire.MainCell());
}

}  // namespace
}  // namespace quib
