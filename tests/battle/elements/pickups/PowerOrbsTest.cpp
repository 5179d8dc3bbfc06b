/*
 * Checks how many power orbs may lie on the grid, which of them vanish first, and when a dead
 * element leaves none behind. Drop puts a pickup with a given buff into a cell and returns a Ref
 * that reads as false once the pickup is gone, so the tests end a turn and then simply ask the
 * Refs. OrbFallsFrom skips the turn and calls TryDrop directly, with the charge and the
 * neighbouring cells arranged beforehand.
 */
#include "battle/elements/pickups/PickupElement.h"
#include "battle/enemies/drops/MonsterDropManager.h"
#include "battle/enemies/ghosts/GhostElement.h"
#include "battle/flow/HeroTest.h"
#include "battle/grid/rendering/GridDropEffect.h"

namespace quib {
namespace {

/// Quib stands at (2, 2), the other hero at (6, 6).
class PowerOrbsTest : public HeroTest {
protected:
    Ref<PickupElement> Drop(glm::ivec2 coords) {
        SpecialAttackBuffConfig power;
        power.charge = 1;
        return Drop(coords, power);
    }
    Ref<PickupElement> Drop(glm::ivec2 coords, const Owned<BuffConfiguration>& buff) {
        // The buff is set inside the callback, so the pickup already carries it when AddElement
        // puts it into its cell.
        auto& star = Object::Create("star", &grid->Owner()).Add<PickupElement>([&](PickupElement& star) {
            star.buff = buff;
        });
        At(coords).AddElement(star);
        return &star;
    }
    bool OrbFallsFrom(CellElement& dead) {
        auto* drops = battle.Owner().Get<MonsterDropManager>();
        // A test may call this twice, so a manager from the first call is used again.
        if (!drops) drops = &battle.Owner().Add<MonsterDropManager>();
        Object& original = Object::Create("flight");
        original.SetActive(false);
        // The original is not created under the grid, so what the search below finds there must be
        // a copy. As the original is inactive, the search includes inactive objects too.
        drops->orbs.attackDrop = &original.Add<GridDropEffect>();
        drops->orbs.attackDropDistance = 1;
        drops->orbs.TryDrop(1, *dead.MainCell(), dead);
        return !grid->Owner().AllInChildren<GridDropEffect>(Include::All).empty();
    }
};

TEST_F(PowerOrbsTest, IfThereAreTooManyTheFarthestDisappears) {
    // In steps, the orb at (7, 0) is 7 away from both heroes. The one at (2, 5) is 3 from Quib and
    // the one at (4, 7) is 3 from the other hero, so with a maximum of two it is the first that
    // has to go.
    const Ref<PickupElement> near = Drop({2, 5}), far = Drop({7, 0}), nearOther = Drop({4, 7});
    battle.Owner().Add<MonsterDropManager>().orbs.maxAttackDrops = 2;
    EndTurn();
    RunSeconds(1);
    EXPECT_TRUE(near);
    EXPECT_TRUE(nearOther);
    EXPECT_FALSE(far);
}

TEST_F(PowerOrbsTest, OneThatAHeroHasJustTakenIsNotTooMany) {
    const Ref<PickupElement> taken = Drop({2, 3}), far = Drop({7, 0}), other = Drop({4, 7});
    Object& sparks = Object::Create("sparks");
    sparks.SetActive(false);
    taken->pickupEffect.instantiate = {&sparks};
    taken->pickupEffect.instantiateDelay = -1;  // so long is it still there
    quib->GetBuff<SpecialAttackBuff>()->config.maxCharge = 3;
    battle.Owner().Add<MonsterDropManager>().orbs.maxAttackDrops = 2;
    Plan(*quib, {{1, 0}});
    EndTurn();
    RunSeconds(1);
    EXPECT_FALSE(taken);
    EXPECT_TRUE(far && other);
}

TEST_F(PowerOrbsTest, TheRestDisappearsOnceTheChargeIsFull) {
    auto& power = *quib->GetBuff<SpecialAttackBuff>();
    power.config.maxCharge = 3;
    const Ref<PickupElement> first = Drop({2, 4}), second = Drop({2, 6}), rest = Drop({7, 0}),
                             steps = Drop({7, 1}, StepsBuffConfig());
    // Quib ends at (2, 3), one cell short of the orb at (2, 4), and takes it nevertheless.
    Plan(*quib, {{0, 1}});
    EndTurn();
    EXPECT_FALSE(first);
    EXPECT_TRUE(second && rest) << "one is still missing";
    Plan(*quib, {{0, 1}, {0, 1}});
    EndTurn();
    EXPECT_EQ(power.Charge(), 3);
    EXPECT_FALSE(rest);
    EXPECT_TRUE(steps) << "that is something else";
}

TEST_F(PowerOrbsTest, NoneDropsWhileTheChargeIsFull) {
    auto& dead = Place<CellElement>({4, 4});
    auto& power = *quib->GetBuff<SpecialAttackBuff>();
    power.config.maxCharge = 2;
    power.SetCharge(2);
    EXPECT_FALSE(OrbFallsFrom(dead));
    power.SetCharge(1);
    EXPECT_TRUE(OrbFallsFrom(dead));
}

TEST_F(PowerOrbsTest, NoneFallsIntoTheWallsThatAGhostPassed) {
    quib->GetBuff<SpecialAttackBuff>()->config.maxCharge = 2;
    // The four walls fill the cells one step from (4, 4), and the drop distance is 1, so no free
    // cell is left for an orb.
    for (const glm::ivec2 wall : {glm::ivec2(3, 4), {5, 4}, {4, 3}, {4, 5}})
        Place<CellElement>(wall);
    EXPECT_FALSE(OrbFallsFrom(Place<GhostElement>({4, 4})));
}

}  // namespace
}  // namespace quib
