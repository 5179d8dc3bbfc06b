/*
 * Two push effects with equal settings are used on Quib by the same monster, and his cell and
 * hitpoints are compared after each attack. The assist leaves him where he is and hurts him, while
 * the shove moves him two cells.
 */
#include "battle/flow/HeroTest.h"
#include "battle/flow/effects/CE_Vorn_assist.h"
#include "battle/flow/effects/CE_push_atck.h"

namespace quib {
namespace {

/// A monster at (2, 0) attacks Quib at (2, 2).
TEST_F(HeroTest, AssistsHurtHeroesWhomOtherAttacksPush) {
    CE_Vorn_assist assist;
    CE_push_atck shove;
    auto& monster = Place<MovingElement>({2, 0});
    monster.SetDirection({0, 1});
    const struct {
        AbstractPushEffect& effect;
        glm::ivec2 quibAfter;
        int hitpoints;
    } cases[] = {{assist, {2, 2}, 45}, {shove, {2, 4}, 45}};
    for (const auto& [effect, quibAfter, hitpoints] : cases) {
        effect.unpushableDamage = 5;
        effect.push = {{.weight = quib->weight, .distance = 2, .speed = 20}};
        ActionPattern pattern;
        pattern.cells = {{.position = {0, 1}, .effect = &effect, .distance = 2}};
        const auto attack = std::make_shared<ActionPattern::Context>(monster, pattern);
        attack->Mark();
        monster.Start(pattern.DoTurn(attack));
        RunSeconds(2);
        EXPECT_EQ(quib->MainCell(), &At(quibAfter));
        EXPECT_EQ(quib->Hitpoints()->Hitpoints(), hitpoints);
    }
}

}  // namespace
}  // namespace quib
