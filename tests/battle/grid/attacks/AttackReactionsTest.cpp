/*
 * Checks that an attacker waiting on AttackReactions goes on when the longest of the routines set
 * off by his attack has ended, counted in the frames of the Fighter component.
 */
#include "battle/grid/attacks/AttackReactions.h"

#include "battle/grid/BattleTest.h"

namespace quib {
namespace {

using AttackReactionsTest = BattleTest;

struct Fighter : Component {
    static Routine Stagger(int frames) {
        for (int i = 0; i < frames; ++i)
            co_await NextFrame();
    }
    Routine Attack(Ref<CellElement> target, int* framesUntilDone) {
        AttackReactions reactions;
        ElementAttack attack{.attacker = target, .waitOnCoroutines = &reactions};
        attack.waitOnCoroutines->Add(Start(Stagger(5)));
        attack.waitOnCoroutines->Add(Start(Stagger(2)));
        // This copy outlives the local `reactions`, so the test can see that its pointer is set
        // during the wait and reads as empty once the routine is done.
        remembered = attack;
        const int start = frames;
        co_await reactions.AttackerWaitCoroutine();
        *framesUntilDone = frames - start;
    }
    void OnFrame() override { ++frames; }

    ElementAttack remembered;
    int frames = 0;

    BOOST_DESCRIBE_CLASS(Fighter, (Component), (), (), ())
};
REGISTER_COMPONENT(Fighter)

TEST_F(AttackReactionsTest, AnAttackerWaitsForAllThatHisAttackHasSetOff) {
    auto& fighter = Make<Fighter>();
    auto& target = Place<CellElement>({0, 0});
    int framesUntilDone = 0;
    fighter.Start(fighter.Attack(&target, &framesUntilDone));
    EXPECT_TRUE(fighter.remembered.waitOnCoroutines);
    RunFrames(9);
    // The two routines run side by side, so the wait is the longer of 5 and 2 frames, not their
    // sum of 7.
    EXPECT_EQ(framesUntilDone, 5);
    EXPECT_FALSE(fighter.remembered.waitOnCoroutines) << "nobody waits any more";
    // With nothing added there is no routine to wait for.
    EXPECT_FALSE(AttackReactions().AttackerWaitCoroutine());
}

}  // namespace
}  // namespace quib
