#pragma once

#include <set>

#include "app/WholeGameTest.h"
#include "battle/enemies/bosses/BaseBossBehaviour.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/traversal/FindPath.h"
#include "game/catalog/BattleLevel.h"
#include "game/save/SaveKeeper.h"

namespace quib {

/// A boss's shipped level, from the first word to the last blow. The heroes are played with commands:
///
///     Enter("vorn-5");
///     for (const Ref<PlayerElement>& hero : battle->heroes.All())
///         SendTo(*hero, {boss->MainCell()->coords});
///     EndTurn();
class BossLevelTest : public WholeGameTest {
protected:
    void Enter(const std::string& level) {
        run.emplace(home, "scenes/bedroom.json");
        ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
        for (const char* told : {"Messages_TasksAfterChapter1", "Messages_BeforeChapter5"})
            SaveKeeper::Current().Save()->SetAdventureFlag(told);  // covers all chapters
        const LoadSettings atOnce;
        GameManager::Current().LoadBattle(*Assets::Get<BattleLevel>("game/levels/" + level + ".json"),
                                          &atOnce);
        ASSERT_GE(WaitFor("levels/" + level + ".json"), 0);
        battle = &Battleground::Current();
        RunToDecision();
        boss = BossElement::Main();
        ASSERT_TRUE(boss);
        stageCount = boss->BossBehaviour()->Phases().size();
    }
    void RunToDecision() {
        for (int frame = 0; frame < 3000 && battle && !battle->IsLevelEnding() &&
                            battle->CurrentPhase() != Phase::PlayerPlanification;
             ++frame) {
            run->RunFrames(1);
            Watch();
        }
    }
    virtual void Watch() {}  // called every frame while a turn is played
    void EndTurn(bool disableAttacks = false) {
        stagesSeen.insert(boss->CurrentBossPhase());
        battle->EndPlayerMovement(disableAttacks);
        RunToDecision();
    }

    /// Sends him to the nearest free cell next to a target, or towards it, and turns him to the target.
    void SendTo(PlayerElement& hero, const std::vector<glm::ivec2>& targets,
                std::span<const glm::ivec2> from = GridTraversal::CardinalDirections) {
        std::vector<glm::ivec2> steps;
        glm::ivec2 look{0, 1};
        for (const glm::ivec2 target : targets)
            for (const glm::ivec2 side : from) {
                Cell* beside = battle->CurrentGrid()->TryCellAt(target + side);
                if (!beside) continue;
                const auto path = CoordsOf(GridTraversal::FindPath(hero, *hero.MainCell(), beside));
                if (path.empty() || (!steps.empty() && path.size() >= steps.size())) continue;
                steps = path;
                look = -side;
            }
        for (size_t i = 1; i < steps.size(); ++i)
            hero.gamepad.OnMove(steps[i] - steps[i - 1]);
        hero.gamepad.OnMoveEnd();
        hero.gamepad.OnRotate(look);
        hero.gamepad.OnRotateEnd();
        run->RunFrames(30);  // until the plan is complete
    }
    /// To the nearest free cell below the boss, facing him.
    void SendBelowBoss(PlayerElement& hero) {
        std::vector<glm::ivec2> cells;
        for (const Ref<Cell>& cell : boss->AllCells())
            cells.push_back(cell->coords);
        constexpr glm::ivec2 below[] = {GridTraversal::Down};
        SendTo(hero, cells, below);
    }

    /// Expects that the level was won without errors, that the boss went through all his stages, and that the
    /// game goes on in this scene.
    void ExpectVictory(int turns, const std::string& nextScene) {
        EXPECT_TRUE(battle->IsLevelEnding());
        EXPECT_EQ(stagesSeen.size(), stageCount);
        EXPECT_GT(HitpointsLeft(), 0) << "after " << turns << " turns";
        EXPECT_EQ(run->TakeErrors(), "");
        EXPECT_GE(WaitFor(nextScene), 0) << "the level has ended";
        EndGame();
    }
    /// The monsters that the boss has summoned.
    std::vector<glm::ivec2> Guests() const {
        std::vector<glm::ivec2> all;
        for (const Ref<EnemyElement>& monster : battle->AllOf<EnemyElement>())
            if (!(monster == boss) && monster->MainCell()) all.push_back(monster->MainCell()->coords);
        return all;
    }
    int MarkCount() const { return int(boss->marks.EnumerateMarks(MarkTag::Attack).size()); }
    int HitpointsLeft() const { return battle->MainPlayer()->Hitpoints()->Hitpoints(); }

    Ref<Battleground> battle;
    Ref<BossElement> boss;

private:
    size_t stageCount = 0;
    std::set<int> stagesSeen;  // during planning
};

}  // namespace quib
