#include "battle/elements/pickups/PickupElement.h"
#include "battle/enemies/drops/MonsterDropManager.h"
#include "battle/flow/HeroTest.h"

namespace quib {
namespace {

TEST_F(HeroTest, OfTooMuchPowerOnTheFieldTheFarthestGoes) {
    const auto drop = [&](glm::ivec2 coords) {
        auto& star = Object::Create("star", &grid->Owner()).Add<PickupElement>([](PickupElement& star) {
            SpecialAttackBuffConfig power;
            power.charge = 1;
            star.buff = power;
        });
        At(coords).AddElement(star);
        return Ref(&star);
    };
    // Quib stands at (2, 2), the other one at (6, 6).
    const Ref<PickupElement> near = drop({2, 5}), far = drop({7, 0}), nearOther = drop({4, 7});
    battle.Owner().Add<MonsterDropManager>().orbs.maxAttackDrops = 2;
    EndTurn();
    RunSeconds(1);
    EXPECT_TRUE(near);
    EXPECT_TRUE(nearOther);
    EXPECT_FALSE(far);
}

}  // namespace
}  // namespace quib
