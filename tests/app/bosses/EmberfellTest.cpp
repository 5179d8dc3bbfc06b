/*
 * Plays the boss fight of hell-5, once to victory and once just to see which signs a planned move
 * brings up. The fixture looks up the boss's Attack marks anew on each call, so heroes are sent by
 * the lanes that are marked in the current turn.
 */
#include "app/bosses/BossLevelTest.h"
#include "battle/hud/markers/UIElementTarget.h"
#include "battle/hud/markers/UIIneffectiveHit.h"
#include "battle/hud/monsters/UIBossHitpoints.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {
namespace {

class EmberfellTest : public BossLevelTest {
protected:
    /// Below him, outside the lanes he has marked.
    void SendBesideTheFire(PlayerElement& hero) {
        std::vector<glm::ivec2> cells;
        for (const Ref<Cell>& cell : boss->AllCells())
            if (!IsMarked(cell->coords.x)) cells.push_back(cell->coords);
        constexpr glm::ivec2 below[] = {GridTraversal::Down};
        SendTo(hero, cells, below);
    }
    // Compares just the column: one mark at (3, 5) rules out (3, 0) and the rest of column 3 as
    // well.
    bool IsMarked(int column) const {
        return std::ranges::any_of(boss->marks.EnumerateMarks(MarkTag::Attack),
                                   [&](const Ref<CellMark>& mark) { return mark->cell->coords.x == column; });
    }
    // Adds two flags, so the result runs from 0 to 2. The fight below expects 2 in phase 0, 1 in
    // phase 1 and 0 in phase 2.
    int StitchesOnHisBar() const {
        const Object& bar = run->world.scenes.FindFirst<UIBossHitpoints>()->Owner();
        return bar.Find("Mouth/Stitch/Mark")->IsActive() + bar.Find("Mouth/Stitch 2/Mark")->IsActive();
    }
};

TEST_F(EmberfellTest, IsBeatenByComingBackAfterEachSneeze) {
    Enter("hell-5");
    EXPECT_GT(MarkCount(), 0) << "he takes a breath";
    constexpr glm::ivec2 blownTo{4, 1};
    int turns = 0;
    for (; turns < 30 && !battle->IsLevelEnding(); ++turns) {
        battle->MainPlayer()->Hitpoints()->Heal(100);  // these players only avoid the fire beside him
        SendBesideTheFire(*battle->QuibPlayer());
        if (const auto guests = Guests(); guests.empty())
            SendBesideTheFire(*battle->heroes.Zendri());
        else
            SendTo(*battle->heroes.Zendri(), guests);
        const int before = boss->Hitpoints()->Hitpoints();
        EndTurn();
        // The checks below hold only while the fight goes on. Leaving here also means that the
        // last turn isn't added to `turns`.
        if (battle->IsLevelEnding()) break;
        if (boss->Hitpoints()->Hitpoints() < before)
            EXPECT_EQ(battle->QuibPlayer()->MainCell()->coords, blownTo) << "each blow makes him sneeze";
        EXPECT_EQ(StitchesOnHisBar(), 2 - boss->CurrentBossPhase());
    }
    ExpectVictory(turns, "scenes/adventure.json");
}

TEST_F(EmberfellTest, ShowsBeforehandThatSorviksFlameDoesNothingToHim) {
    Enter("hell-5");
    const auto& sign = *boss->Owner().GetInChildren<UIIneffectiveHit>(Include::All);
    EXPECT_FALSE(sign.ShouldBeVisible());
    SendTo(*battle->heroes.Zendri(), {{5, 5}});  // his flame reaches four cells
    EXPECT_TRUE(sign.ShouldBeVisible());
    // Quib is set down right beside the target, so that the move to (4, 8) is a single step.
    battle->CurrentGrid()->CellAt({4, 7}).AddElement(*battle->QuibPlayer());
    SendTo(*battle->QuibPlayer(), {{4, 8}});
    EXPECT_FALSE(sign.ShouldBeVisible());
    const Object& target = boss->Owner().GetInChildren<UIElementTarget>(Include::All)->Owner();
    EXPECT_TRUE(target.Find("Sign/One")->IsActiveInTree()) << "only Quib's blow counts";
    EXPECT_EQ(target.Find("Sign/One")->Get<SpriteRenderer>()->color.Hex(), "#ffc65c");
    EndGame();
}

}  // namespace
}  // namespace quib
