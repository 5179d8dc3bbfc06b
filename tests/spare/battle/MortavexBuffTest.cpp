/*
 * Checks that a buff of two turns kills its bearer when it runs out, but not when the bearer is
 * merely switched off before that. Two elements get the same buff; one is deactivated after the
 * first turn, the other lives through the second.
 */
#include "spare/battle/MortavexBuff.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {
namespace {

using MortavexBuffTest = BattleTest;

TEST_F(MortavexBuffTest, ItsEndKillsOnlyInARunningLevel) {
    auto place = [&](glm::ivec2 coords) -> CellElement& {
        return Place<CellElement>(coords, [](CellElement& element) {
            element.Owner().Add<HitpointsModule>(
                [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 100; });
        });
    };
    // One turn for the buff: the phase goes to Hazards and back, with a frame after each change.
    auto playTurn = [&] {
        battle.SetCurrentPhase(Phase::Hazards);
        RunFrames(1);
        battle.SetCurrentPhase(Phase::PlayerPlanification);
        RunFrames(1);
    };
    battle.SetCurrentPhase(Phase::PlayerPlanification);
    CellElement &doomed = place({1, 1}), &spared = place({2, 1});
    MortavexBuffConfig config;
    config.turns = 2;
    config.AddBuff(doomed);
    config.AddBuff(spared);
    playTurn();
    spared.Owner().SetActive(false);
    EXPECT_EQ(spared.Hitpoints()->Hitpoints(), 100);
    EXPECT_EQ(doomed.Hitpoints()->Hitpoints(), 100);
    // The element is destroyed by the next turn, so its end is checked through a Ref and not
    // through the reference.
    const Ref<CellElement> alive = &doomed;
    playTurn();
    RunFrames(2);
    EXPECT_FALSE(alive);
}

}  // namespace
}  // namespace quib
