/*
 * Checks puddles of goo: they don't pile up in a cell, they affect whoever touches them, and they
 * make walking dearer.
 */
#include "battle/enemies/goo/GooElement.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/flow/effects/CE_instantiate_element.h"
#include "battle/grid/buffs/FireBuff.h"

namespace quib {
namespace {

using GooElementTest = EnemyTest;

TEST_F(GooElementTest, APuddleThrownIntoAnotherIsNotAdded) {
    Object& goo = Object::Create("goo");
    goo.SetActive(false);
    CE_instantiate_element throws;
    throws.instantiate = &goo.Add<GooElement>([](GooElement& goo) { goo.traversalDamage = 5; });
    attack.cells = {{.position = {0, 1}, .effect = &throws}};
    PlaceMonster({2, 3});
    // The monster throws at Quib's cell each turn. Three puddles would cost him 15, but one
    // remains and hurts him once, for 5.
    for (int turn = 0; turn < 3; ++turn)
        EndTurn();
    EXPECT_EQ(battle.AllOf<GooElement>().size(), 1u);
    EXPECT_EQ(HitpointsLost(*quib), 5);
}

TEST_F(GooElementTest, CanSetFireToWhoStepsIntoIt) {
    quib->flammable = true;
    // The tar is put under Quib, who doesn't move, and that already counts as stepping into it.
    At(quib->MainCell()->coords)
        .AddElement(Object::Create("tar", &grid->Owner()).Add<GooElement>([](GooElement& tar) {
            tar.traversalDamageType = DamageType::Ignite;
        }));
    EXPECT_TRUE(quib->GetBuff<FireBuff>());
}

TEST_F(GooElementTest, HeroesWadeThroughIt) {
    At({2, 3}).AddElement(Object::Create("goo", &grid->Owner()).Add<GooElement>([](GooElement& goo) {
        goo.traversalCost = 2;
    }));
    Plan(*quib, {{0, 1}});
    // The single planned step uses up two of his steps.
    EXPECT_EQ(quib->plan.RemainingSteps(), quib->stepsPerTurn - 2);
}

}  // namespace
}  // namespace quib
