/*
 * Tests spy-5, whose boss is hurt by his own strikes when heroes lure his aim. Marks tell the
 * tests what he is up to: lanes with MarkTag::None are a preview that follows the heroes' plan,
 * and ending the turn makes them Attack lanes that strike in the turn after. The fixture reduces
 * marks to columns and finds the armed buttons, and the last test combines both into a way to win.
 */
#include <algorithm>
#include <sstream>

#include "app/bosses/BossLevelTest.h"
#include "battle/elements/hazards/TurretElement.h"
#include "battle/enemies/bosses/velloquet/SwitchElementBossSpy.h"
#include "battle/flow/foresight/Foresight.h"

namespace quib {
namespace {

/// He aims at each side on which he sees a hero, and straight ahead if he sees nobody. So one hero waits by
/// the armed buttons, or each takes a side; a hero who stands where he will strike leaves.
class VelloquetTest : public BossLevelTest {
protected:
    std::vector<glm::ivec2> ArmedButtons() const {
        std::vector<glm::ivec2> all;
        for (const Ref<SwitchElementBossSpy>& button : battle->AllOf<SwitchElementBossSpy>())
            if (button->switchInteractable) all.push_back(button->MainCell()->coords);
        return all;
    }
    // A set drops rows and repetitions, so three full lanes compare equal to three numbers such as
    // {9, 10, 11}.
    std::set<int> Columns(MarkTag tag) const {
        std::set<int> all;
        for (const Ref<CellMark>& mark : boss->marks.EnumerateMarks(tag))
            all.insert(mark->cell->coords.x);
        return all;
    }
    /// Sends the hero to a free cell in this column.
    void Put(PlayerElement& hero, int column) {
        // Takes the first empty cell from row 2 upwards. FAIL() needs a function that returns
        // void, and it leaves only this helper, not the test that called it.
        for (int row = 2; row <= 6; ++row)
            if (Cell& cell = battle->CurrentGrid()->CellAt({column, row}); cell.Elements().empty())
                return cell.AddElement(hero);
        FAIL() << "column " << column << " is full";
    }
    bool IsInDanger(const PlayerElement& hero) const {
        return std::ranges::any_of(boss->marks.EnumerateMarks(MarkTag::Attack),
                                   [&](const Ref<CellMark>& mark) { return mark->cell == hero.MainCell(); });
    }
};

/// The player can lure him because the field shows it beforehand.
TEST_F(VelloquetTest, TheFieldShowsWhereHeWillAimAndHisBarTheDamageHeWillTake) {
    Enter("spy-5");
    run->RunFrames(30);
    EXPECT_EQ(Columns(MarkTag::None), (std::set{6, 7, 8})) << "side by side nobody sees them";
    // This only plans the move. The preview has to shift from the middle to columns 9 to 11 before
    // any turn is ended.
    SendTo(*battle->QuibPlayer(), ArmedButtons());
    EXPECT_EQ(Columns(MarkTag::None), (std::set{9, 10, 11}));
    EndTurn();
    EXPECT_EQ(Columns(MarkTag::None), std::set<int>());
    EXPECT_EQ(Columns(MarkTag::Attack), (std::set{9, 10, 11}));
    EXPECT_GE(std::ranges::count_if(
                  battle->AllElements(),
                  [](const Ref<CellElement>& one) { return one->Owner().Name().starts_with("Chomper"); }),
              2)
        << "he has called them";
    SendTo(*battle->QuibPlayer(), {{7, 0}});
    ASSERT_TRUE(Foresight::Of(*boss));
    // Has to be read before the turn ends, because the forecast is about the blow that this
    // EndTurn carries out.
    const int lost = Foresight::Of(*boss)->lost;
    EXPECT_GT(lost, 0);
    const int before = boss->Hitpoints()->Hitpoints();
    EndTurn();
    EXPECT_EQ(before - boss->Hitpoints()->Hitpoints(), lost);
    run->TakeErrors();
    EndGame();
}

TEST_F(VelloquetTest, AimsOnBothSidesAtOnceIfOneOfThemIsOnEach) {
    Enter("spy-5");
    for (int stage = 1; stage <= 2; ++stage) {
        // One point of Boss damage is enough to bring on the next phase, which is checked once the
        // turn has ended. Two rounds lead from phase 0 to phase 2.
        boss->ReceiveAttack({.damage = 1, .damageType = DamageType::Boss, .attacker = boss});
        EndTurn();
        EXPECT_EQ(boss->CurrentBossPhase(), stage);
    }
    // Column 3 draws the lanes 3 to 5 and column 11 the lanes 9 to 11, so the expected marks show
    // that both sides are aimed at together.
    Put(*battle->QuibPlayer(), 3);
    Put(*battle->heroes.Zendri(), 11);
    EndTurn(true);
    EXPECT_EQ(Columns(MarkTag::Attack), (std::set{3, 4, 5, 9, 10, 11}));
    EndTurn(true);
    EXPECT_TRUE(battle->IsLevelEnding()) << "that was his last";
    run->TakeErrors();
    EndGame();
}

TEST_F(VelloquetTest, HidingAloneNeverHurtsHim) {
    Enter("spy-5");
    for (int stage = 0; stage <= 2; ++stage) {
        ASSERT_EQ(boss->CurrentBossPhase(), stage);
        const int before = boss->Hitpoints()->Hitpoints();
        bool hasAimedAhead = false;
        for (int turn = 0; turn < 5; ++turn) {
            // Both are put back each turn, so that nothing that moved them in the turn before can
            // change what he sees.
            battle->CurrentGrid()->CellAt({6, 0}).AddElement(*battle->QuibPlayer());
            battle->CurrentGrid()->CellAt({7, 0}).AddElement(*battle->heroes.Zendri());
            EndTurn();
            // He doesn't aim in every turn, so one sighting within the five is enough. Column 7 is
            // the middle of the lanes straight ahead, 6 to 8.
            hasAimedAhead |= Columns(MarkTag::Attack).contains(7);
        }
        EXPECT_TRUE(hasAimedAhead);
        EXPECT_EQ(boss->Hitpoints()->Hitpoints(), before) << "in stage " << stage;
        boss->ReceiveAttack({.damage = 1, .damageType = DamageType::Boss, .attacker = boss});
        // The blow in stage 2 is the last one, and the test stops there without playing a further
        // turn.
        if (stage < 2) EndTurn();
    }
    run->TakeErrors();
    EndGame();
}

TEST_F(VelloquetTest, InHisLastThirdACannonAimsAtHeroesWhoStandStill) {
    Enter("spy-5");
    const TurretElement& cannon = *battle->AllOf<TurretElement>().front();
    for (int stage = 1; stage <= 2; ++stage) {
        battle->CurrentGrid()->CellAt({7, 3}).AddElement(*battle->QuibPlayer());
        battle->CurrentGrid()->CellAt({5, 1}).AddElement(*battle->heroes.Zendri());
        // Checked before the blow, so the two rounds cover phases 0 and 1. The cannon may aim only
        // after the second blow has led to phase 2.
        EXPECT_FALSE(cannon.WillAttackPlayer());
        boss->ReceiveAttack({.damage = 1, .damageType = DamageType::Boss, .attacker = boss});
        EndTurn();
    }
    run->RunFrames(5);
    EXPECT_TRUE(cannon.WillAttackPlayer());
    EXPECT_FALSE(cannon.marks.EnumerateMarks(MarkTag::Attack).empty());
    run->TakeErrors();
    EndGame();
}

TEST_F(VelloquetTest, HitsHimselfWhereSomebodyLuresHim) {
    Enter("spy-5");
    EXPECT_EQ(boss->ReceiveAttack({.damage = 10, .attacker = battle->QuibPlayer(), .isProbe = true}),
              DamageResult::Ignored);
    PlayerElement &quib = *battle->QuibPlayer(), &orrin = *battle->heroes.Zendri();
    const std::vector<glm::ivec2> entrance{{7, 0}};
    int turns = 0;
    bool hasJustStruck = false;  // after a strike he calls guests before he aims again
    for (; turns < 30 && !battle->IsLevelEnding(); ++turns) {
        const std::vector<glm::ivec2> buttons = ArmedButtons();
        const bool isAiming = MarkCount() > 0;
        // Luring makes sense only when he is free to aim and a button is armed. In all other
        // turns, heroes on marked cells flee to the entrance and the rest go for the guests.
        if (isAiming || hasJustStruck || buttons.empty()) {
            for (const Ref<PlayerElement>& hero : battle->heroes.All())
                SendTo(*hero, IsInDanger(*hero) ? entrance : Guests());
        } else {
            // In phase 2 with two armed buttons, each hero takes one, which draws his aim to both
            // sides. Otherwise Quib lures alone and the other stays at the entrance.
            const bool isOneEach = boss->CurrentBossPhase() == 2 && buttons.size() == 2;
            SendTo(quib, {buttons.front()});
            SendTo(orrin, isOneEach ? std::vector{buttons.back()} : entrance);
        }
        // Keeps what was seen before the turn ended. If marks were up in turn 4, turn 5 counts as
        // the one after the strike, and luring can start again in turn 6.
        hasJustStruck = isAiming;
        EndTurn();
        constexpr int patience = 30;  // this player is better at luring than at fighting
        if (!battle->IsLevelEnding()) battle->MainPlayer()->Hitpoints()->Heal(patience);
    }
    // Each line must be the expected message, so an error of another kind fails the test. If there
    // were no errors, the loop doesn't run at all.
    std::istringstream errors(run->TakeErrors());
    for (std::string error; std::getline(errors, error);)  // expected: no wall is built where a hero stands
        EXPECT_NE(error.find("finding maze that does not overlap player"), error.npos) << error;
    ExpectVictory(turns, "scenes/adventure.json");
}

}  // namespace
}  // namespace quib
