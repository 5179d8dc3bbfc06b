/*
 * Records the plans of both heroes with PlannedTurn::Now(), takes them back and checks that
 * TakeOver() can restore them on the same field, also when another plan has been made since. The
 * record has to be made before the reset, which removes what it is made from. If a recorded path
 * is no longer free, TakeOver() returns false.
 */
#include "battle/flow/heroes/PlannedTurn.h"

#include <functional>

#include "battle/flow/HeroTest.h"

namespace quib {
namespace {

using PlannedTurnTest = HeroTest;

TEST_F(PlannedTurnTest, AnotherCopyOfTheGameCanTakeOverEveryPlan) {
    battle.MainPlayer()->GetBuff<StepsBuff>()->SetExtraSteps(2);
    // Five steps from (6, 6) to (4, 3), which the guest can afford only with the two in reserve.
    auto planBeside = [&] { Plan(*guest, {{0, -1}, {0, -1}, {0, -1}, {-1, 0}, {-1, 0}}); };
    const std::pair<const char*, std::function<void()>> plans[] = {
        {"none", [] {}},
        {"a path with steps from the reserve",
         [&] { Plan(*quib, {{0, 1}, {0, 1}, {1, 0}, {1, 0}, {0, -1}}); }},
        {"a turn", [&] { quib->gamepad.OnRotate({-1, 0}), quib->plan.Stop(); }},
        {"who is still led", [&] { quib->gamepad.OnMove({1, 0}); }},
        {"who is led into the other's path end",
         [&] {
             // Quib follows to (4, 3) as well, and without a Stop() he may be there for now.
             planBeside();
             for (const glm::ivec2 step : {glm::ivec2(1, 0), {1, 0}, {0, 1}})
                 quib->gamepad.OnMove(step);
         }},
        {"both, the guest first", [&] { Plan(*guest, {{0, -1}}), Plan(*quib, {{1, 0}}); }},
        {"together", [&] { planBeside(), Plan(*quib, {{1, 0}}); }},
        {"together, turned round",
         [&] { planBeside(), guest->gamepad.OnRotate({0, 1}), guest->plan.Stop(); }},
        {"not together, though they could", [&] { planBeside(), battle.heroes.ToggleCombo(); }},
    };
    for (const auto& [name, plan] : plans) {
        plan();
        const PlannedTurn planned = PlannedTurn::Now();
        // One call resets one player, so it is repeated until nobody has a plan.
        while (battle.NextPlayerToReset())
            battle.ResetPlayerMovement();
        EXPECT_TRUE(planned.TakeOver()) << name;
        while (battle.NextPlayerToReset())
            battle.ResetPlayerMovement();
        Plan(*guest, {{-1, 0}, {-1, 0}});
        EXPECT_TRUE(planned.TakeOver()) << name << ", in place of another one";
        while (battle.NextPlayerToReset())
            battle.ResetPlayerMovement();
    }
    Plan(*quib, {{0, 1}});
    const PlannedTurn planned = PlannedTurn::Now();
    battle.ResetPlayerMovement();
    Place<CellElement>({2, 3});
    EXPECT_FALSE(planned.TakeOver()) << "something is in the way";
}

}  // namespace
}  // namespace quib
