/*
 * Tests quandril-5, where a Clean blow at the boss herself is ignored and the way to win is to
 * send Zendri to her raised arms. Arms rise and hide during play, so the tests ask for the risen
 * ones again before each plan.
 */
#include "app/bosses/BossLevelTest.h"
#include "battle/enemies/bosses/grimthorn/QuandrilTentacleElement.h"
#include "battle/hud/markers/UIIneffectiveHit.h"

namespace quib {
namespace {

class GrimthornTest : public BossLevelTest {
protected:
    // Empty while all arms are hidden. The loops below rely on that, either to wait for an arm or
    // to send nobody.
    std::vector<glm::ivec2> RisenArms() const {
        std::vector<glm::ivec2> all;
        for (const Ref<QuandrilTentacleElement>& arm : battle->AllOf<QuandrilTentacleElement>())
            if (!arm->IsHidden()) all.push_back(arm->MainCell()->coords);
        return all;
    }
    bool IsAnyArmShielded() const {
        return std::ranges::any_of(battle->AllOf<QuandrilTentacleElement>(), [](const auto& arm) {
            return arm->Owner().template GetInChildren<UIIneffectiveHit>(Include::All)->ShouldBeVisible();
        });
    }
};

TEST_F(GrimthornTest, ShowsBeforehandWhoseBlowsHerArmsDontMind) {
    Enter("quandril-5");
    for (int turn = 0; turn < 5 && RisenArms().empty(); ++turn)
        EndTurn(true);
    SendTo(*battle->QuibPlayer(), RisenArms());
    EXPECT_TRUE(IsAnyArmShielded());
    // Without this, Quib's plan would still stand when the shields are checked for Zendri's.
    battle->ResetPlayerMovement();
    SendTo(*battle->heroes.Zendri(), RisenArms());
    EXPECT_FALSE(IsAnyArmShielded()) << "she has the broom";
    EndGame();
}

TEST_F(GrimthornTest, AskingExplainsTheFightAndAskingAgainHerTrick) {
    Enter("quandril-5");
    // The second node is found by its name: a help node "arms" would have its trick in
    // "arms-more".
    const DialogueReference help = battle->Level()->help, trick{help.project, help.nodeName + "-more"};
    auto isTold = [](const DialogueReference& one) {
        return SaveKeeper::Current().Save()->HasDialogBeenPlayed(one);
    };
    Press("Explain combo");
    run->RunFrames(300);
    EXPECT_TRUE(isTold(help));
    EXPECT_FALSE(isTold(trick));
    Press("Explain combo");
    run->RunFrames(300);
    EXPECT_TRUE(isTold(trick));
    EndGame();
}

TEST_F(GrimthornTest, IsBeatenByWipingHerRaisedArms) {
    Enter("quandril-5");
    EXPECT_EQ(boss->ReceiveAttack({.damage = 10, .damageType = DamageType::Clean, .isProbe = true}),
              DamageResult::Ignored)
        << "the broom has to meet an arm";
    // Hidden arms just cost turns here, which the limit of 40 has to leave room for.
    int turns = 0;
    for (; turns < 40 && !battle->IsLevelEnding(); ++turns) {
        if (const auto arms = RisenArms(); !arms.empty()) SendTo(*battle->heroes.Zendri(), arms);
        battle->MainPlayer()->Hitpoints()->Heal(100);  // these players ignore all dangers
        EndTurn();
    }
    ExpectVictory(turns, "scenes/adventure.json");
}

}  // namespace
}  // namespace quib
