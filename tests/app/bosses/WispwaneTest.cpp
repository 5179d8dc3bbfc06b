/*
 * Tests ghost-5, whose boss ignores blows until the bells on her floor have been rung. The fixture
 * reads both conditions from the battle, and the players in the second test choose their targets
 * by them each turn.
 */
#include "app/bosses/BossLevelTest.h"
#include "battle/enemies/bosses/wispwane/GhostBossBehaviour.h"
#include "battle/enemies/bosses/wispwane/SwitchElementBossGhost.h"
#include "battle/hud/markers/UIElementTarget.h"
#include "battle/hud/markers/UIIneffectiveHit.h"

namespace quib {
namespace {

class WispwaneTest : public BossLevelTest {
protected:
    // The cast is to a reference, so a boss with another behaviour throws std::bad_cast instead of
    // passing for invulnerable.
    bool IsVulnerable() const {
        return dynamic_cast<GhostBossBehaviour&>(*boss->BossBehaviour()).BossVulnerable(*boss);
    }
    /// The bells on her floor that haven't been rung yet.
    std::vector<glm::ivec2> Bells() const {
        std::vector<glm::ivec2> all;
        // Only bells in rows below hers count. An empty list means that there is nothing left to
        // ring.
        for (const Ref<SwitchElementBossGhost>& bell : battle->AllOf<SwitchElementBossGhost>())
            if (bell->IsArmed() && bell->MainCell()->coords.y < boss->MainCell()->coords.y)
                all.push_back(bell->MainCell()->coords);
        return all;
    }
};

TEST_F(WispwaneTest, ShowsBeforehandThatNothingHurtsHerYet) {
    Enter("ghost-5");
    battle->CurrentGrid()
        ->CellAt(boss->MainCell()->coords + GridTraversal::Down)
        .AddElement(*battle->QuibPlayer());
    SendTo(*battle->QuibPlayer(), {boss->MainCell()->coords});
    EXPECT_TRUE(boss->Owner().GetInChildren<UIIneffectiveHit>(Include::All)->ShouldBeVisible());
    EXPECT_FALSE(boss->Owner().GetInChildren<UIElementTarget>(Include::All)->ShouldBeVisible());
    EndGame();
}

TEST_F(WispwaneTest, IsBeatenByRingingHerBellsAndStrikingWhileSheCurtsies) {
    Enter("ghost-5");
    EXPECT_EQ(boss->ReceiveAttack({.damage = 10, .isProbe = true}), DamageResult::Ignored);
    // These players find her bells, but don't avoid her guests and her iron.
    constexpr int patience = 200;
    // The maximum is raised to 200 first, so that there is room for the healing that follows.
    HitpointsModule& blanket = *battle->MainPlayer()->Hitpoints();
    blanket.Container().SetMaxHitpoints(patience);
    blanket.Heal(patience);
    int turns = 0;
    for (; turns < 40 && !battle->IsLevelEnding(); ++turns) {
        const auto bells = Bells(), monsters = Guests();
        // The condition covers both cases: she is the goal if she can be hurt or if no bell is
        // left, otherwise the bells are. Zendri takes on guests first and shares Quib's goal only
        // when there are none.
        const auto wanted = IsVulnerable() || bells.empty() ? std::vector{boss->MainCell()->coords} : bells;
        SendTo(*battle->QuibPlayer(), wanted);
        SendTo(*battle->heroes.Zendri(), monsters.empty() ? wanted : monsters);
        EndTurn();
        if (!battle->IsLevelEnding()) blanket.Heal(patience);
    }
    ExpectVictory(turns, "scenes/adventure.json");
}

}  // namespace
}  // namespace quib
