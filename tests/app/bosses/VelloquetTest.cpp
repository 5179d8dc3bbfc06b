#include "app/bosses/BossLevelTest.h"
#include "battle/enemies/bosses/velloquet/SwitchElementBossSpy.h"

namespace quib {
namespace {

/// The left region is x 1 to 4, the right one 8 to 11.
class VelloquetTest : public BossLevelTest {
protected:
    /// Where buttons are armed on a side.
    std::vector<glm::ivec2> ArmedButtons() const {
        std::vector<glm::ivec2> all;
        for (const Ref<SwitchElementBossSpy>& button : battle->AllOf<SwitchElementBossSpy>())
            if (const glm::ivec2 at = button->MainCell()->coords;
                button->switchInteractable && (at.x <= 4 || at.x >= 8))
                all.push_back(at);
        return all;
    }
};

TEST_F(VelloquetTest, HitsHimselfWhereSomebodyLuresHim) {
    Enter("spy-5");
    EXPECT_EQ(boss->ReceiveAttack({.damage = 10, .attacker = battle->QuibPlayer(), .isProbe = true}),
              DamageResult::Ignored);
    int turns = 0;
    for (; turns < 30 && !battle->IsLevelEnding(); ++turns) {
        constexpr glm::ivec2 safe[] = {{6, 0}};
        if (MarkCount() > 0)
            for (const Ref<PlayerElement>& hero : battle->heroes.All())
                SendTo(*hero, {safe[0]});
        else
            SendTo(*battle->QuibPlayer(), ArmedButtons());
        EndTurn();
    }
    ExpectVictory(turns, "scenes/adventure.json");
}

}  // namespace
}  // namespace quib
