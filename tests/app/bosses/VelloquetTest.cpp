#include "app/bosses/BossLevelTest.h"
#include "battle/enemies/bosses/velloquet/SwitchElementBossSpy.h"

namespace quib {
namespace {

/// Quib waits by buttons that are armed, and leaves when that region is marked. Before that both send the
/// guests home.
class VelloquetTest : public BossLevelTest {
protected:
    std::vector<glm::ivec2> ArmedButtons() const {
        std::vector<glm::ivec2> all;
        for (const Ref<SwitchElementBossSpy>& button : battle->AllOf<SwitchElementBossSpy>())
            if (button->switchInteractable) all.push_back(button->MainCell()->coords);
        return all;
    }
    bool IsInDanger(const PlayerElement& hero) const {
        return std::ranges::any_of(boss->marks.EnumerateMarks(MarkTag::Attack),
                                   [&](const Ref<CellMark>& mark) { return mark->cell == hero.MainCell(); });
    }
};

TEST_F(VelloquetTest, HitsHimselfWhereSomebodyLuresHim) {
    Enter("spy-5");
    EXPECT_EQ(boss->ReceiveAttack({.damage = 10, .attacker = battle->QuibPlayer(), .isProbe = true}),
              DamageResult::Ignored);
    const std::vector<glm::ivec2> entrance{{6, 0}};
    int turns = 0;
    for (; turns < 30 && !battle->IsLevelEnding(); ++turns) {
        for (const Ref<PlayerElement>& hero : battle->heroes.All())
            if (IsInDanger(*hero))
                SendTo(*hero, entrance);
            else if (hero == battle->QuibPlayer() && Guests().size() < 2)
                SendTo(*hero, ArmedButtons());
            else
                SendTo(*hero, Guests());
        EndTurn();
        constexpr int patience = 20;  // he doesn't fight as well as he lures
        if (!battle->IsLevelEnding()) battle->MainPlayer()->Hitpoints()->Heal(patience);
    }
    ExpectVictory(turns, "scenes/adventure.json");
}

}  // namespace
}  // namespace quib
