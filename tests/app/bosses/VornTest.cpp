#include "app/WholeGameTest.h"
#include "battle/enemies/bosses/BaseBossBehaviour.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "battle/grid/traversal/FindPath.h"
#include "game/catalog/BattleLevel.h"

namespace quib {
namespace {

/// Her level as it ships, from the first word to the last blow.
class VornTest : public WholeGameTest {
protected:
    void Enter() {
        run.emplace(home, "scenes/bedroom.json");
        ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
        const LoadSettings atOnce;
        GameManager::Current().LoadBattle(*Assets::Get<BattleLevel>("game/levels/vorn-5.json"), &atOnce);
        ASSERT_GE(WaitFor("levels/vorn-5.json"), 0);
        battle = &Battleground::Current();
        RunToDecision();
        boss = BossElement::Current();
        ASSERT_TRUE(boss);
    }
    void RunToDecision() {
        for (int frame = 0; frame < 3000 && battle && !battle->IsLevelEnding() &&
                            battle->CurrentPhase() != Phase::PlayerPlanification;
             ++frame)
            run->RunFrames(1);
    }
    void EndTurn(bool disableAttacks = false) {
        battle->EndPlayerMovement(disableAttacks);
        RunToDecision();
    }

    /// To the nearest free cell below her, or towards it; there he looks up.
    void SendBelowHer(PlayerElement& hero) {
        std::vector<glm::ivec2> steps;
        for (const Ref<Cell>& above : boss->AllCells()) {
            Cell& below = battle->CurrentGrid()->CellAt(above->coords - glm::ivec2(0, 1));
            const auto path = CoordsOf(GridTraversal::FindPath(hero, *hero.MainCell(), &below));
            if (!path.empty() && (steps.empty() || path.size() < steps.size())) steps = path;
        }
        for (size_t i = 1; i < steps.size(); ++i)
            hero.gamepad.OnMove(steps[i] - steps[i - 1]);
        hero.gamepad.OnMoveEnd();
        hero.gamepad.OnRotate({0, 1});
        hero.gamepad.OnRotateEnd();
        run->RunFrames(30);  // until his plan is made
    }
    int MarkCount() const { return int(boss->marks.EnumerateMarks(MarkTag::Attack).size()); }
    int HitpointsLeft() const { return battle->MainPlayer()->Hitpoints()->Hitpoints(); }

    Ref<Battleground> battle;
    Ref<BossElement> boss;
};

TEST_F(VornTest, MarksWhatSheWillHitAndHitsWhatSheHasMarked) {
    Enter();
    const BaseBossBehaviour& behaviour = *boss->BossBehaviour();
    EXPECT_TRUE(behaviour.deathAnimation.IsSet()) << "so says her profile";
    EXPECT_EQ(behaviour.Phases().size(), 3u) << "so says the level";
    const int before = HitpointsLeft();
    std::vector<Ref<Cell>> marked;
    for (const Ref<CellMark>& mark : boss->marks.EnumerateMarks(MarkTag::Attack))
        marked.push_back(mark->cell);
    ASSERT_EQ(marked.size(), 3u * 7);
    int inLanes = 0;
    for (const Ref<PlayerElement>& hero : battle->heroes.All())
        inLanes += std::ranges::find(marked, hero->MainCell()) != marked.end();
    EXPECT_GE(inLanes, 1) << "she aims at the one on the right";
    EndTurn(true);
    EXPECT_EQ(HitpointsLeft(), before - 20 * inLanes);
    EXPECT_EQ(MarkCount(), 0);
    const size_t elements = battle->AllElements().size();
    EndTurn(true);
    EXPECT_EQ(battle->AllElements().size(), elements + 1) << "she has called a monster";
    EndTurn(true);
    EXPECT_EQ(MarkCount(), 3 * 7);
    boss->ReceiveAttack({.damage = 1, .attacker = battle->QuibPlayer()});
    EXPECT_EQ(MarkCount(), 0) << "that has spoiled her aim";
    EndGame();
}

TEST_F(VornTest, IsBeatenByWhoStaysBelowHer) {
    Enter();
    int turns = 0, phases = 1;
    for (int phase = 0; turns < 20 && !battle->IsLevelEnding(); ++turns) {
        for (const Ref<PlayerElement>& hero : battle->heroes.All())
            SendBelowHer(*hero);
        EndTurn();
        if (boss) phases += std::exchange(phase, boss->CurrentBossPhase()) != boss->CurrentBossPhase();
    }
    EXPECT_TRUE(battle->IsLevelEnding());
    EXPECT_GT(HitpointsLeft(), 0) << "after " << turns << " turns";
    EXPECT_EQ(phases, 3);
    EXPECT_EQ(run->TakeErrors(), "");
    EXPECT_GE(WaitFor("scenes/garden.json"), 0) << "the level has ended";
    EndGame();
}

}  // namespace
}  // namespace quib
