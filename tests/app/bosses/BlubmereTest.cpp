#include "app/bosses/BossLevelTest.h"
#include "battle/enemies/bosses/blubmere/DragonLockElement.h"

namespace quib {
namespace {

/// Slime breaks the locks in flight. The left one is free, the right one lies behind a door held open by a
/// button, and the one behind Blubmere round a corner that the other button turns.
class BlubmereTest : public BossLevelTest {
protected:
    static constexpr glm::ivec2 doorButton{9, 3}, wallButton{3, 3};

    void StandOn(PlayerElement& hero, glm::ivec2 place) {
        constexpr glm::ivec2 below[] = {GridTraversal::Down};
        SendTo(hero, {place + GridTraversal::Up}, below);
    }
    /// Sends him to a free cell in this column, from where he flies up.
    void FlyUp(int column) {
        constexpr glm::ivec2 below[] = {GridTraversal::Down};
        std::vector<glm::ivec2> above;
        for (int y : {2, 4})  // any nearer to Quib on his button, they would attack together
            above.push_back({column, y + 1});
        SendTo(*battle->heroes.Zendri(), above, below);
    }
    bool IsWhole(LockPosition position) const {
        for (const Ref<DragonLockElement>& lock : battle->AllOf<DragonLockElement>())
            if (lock->position == position) return !lock->HasBeenHit();
        return false;
    }
};

TEST_F(BlubmereTest, IsBeatenByBreakingHisLocks) {
    Enter("slime-5");
    int turns = 0;
    for (; turns < 30 && !battle->IsLevelEnding(); ++turns) {
        if (IsWhole(LockPosition::Left)) {
            FlyUp(2);
            StandOn(*battle->QuibPlayer(), doorButton);
        } else if (IsWhole(LockPosition::Right)) {
            FlyUp(8);
            StandOn(*battle->QuibPlayer(), doorButton);
        } else {
            FlyUp(1);
            StandOn(*battle->QuibPlayer(), wallButton);
        }
        battle->MainPlayer()->Hitpoints()->Heal(100);  // these players ignore the fire
        EndTurn();
    }
    EXPECT_LE(turns, 12);
    EXPECT_TRUE(SaveKeeper::Current().Save()->AreDialogsMarkedAsPlayed({{"Slime_5-boss-attack"}}))
        << "his first breath is spoken of";
    ExpectVictory(turns, "scenes/adventure.json");
}

}  // namespace
}  // namespace quib
