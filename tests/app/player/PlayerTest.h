#pragma once

#include <cstdio>
#include <cstdlib>
#include <sstream>

#include "app/WholeGameTest.h"
#include "app/player/FieldDrawing.h"
#include "app/player/Gamer.h"
#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/objectives/ObjectiveGraph.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"

namespace quib {

/// Somebody plays whole levels as they ship, from their first word to their end.
class PlayerTest : public WholeGameTest {
protected:
    enum class End { Won, Lost, Open, Hangs };
    struct Result {
        End end;
        int turns;
        int hitpoints;  // that are left
    };
    struct Aside {
        int reached = 0, all = 0;
    };

    /// LEVELS can name some, or chapters.
    static bool IsWanted(const BattleLevel& level) {
        const char* wanted = std::getenv("LEVELS");
        if (!wanted) return true;
        std::istringstream names(wanted);
        for (std::string name; names >> name;)
            if (level.blueprint.path.find("/" + name) != std::string::npos) return true;
        return false;
    }

    void EnterBedroom() {
        run.emplace(home, "scenes/bedroom.json");
        ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
        run->RunFrames(5);
    }

    void EnterLevel(BattleLevel& level) {
        const LoadSettings atOnce;
        const RoutineHandle load = GameManager::Current().LoadBattle(level, &atOnce);
        for (int frame = 0; frame < 500 && load.IsRunning(); ++frame)
            run->RunFrames(1);
        ASSERT_TRUE(Battleground::Main());
        ASSERT_EQ(Battleground::Main()->Level(), &level);
    }

    /// What is optional in the level. When it has ended, nobody knows any more.
    static Aside CountAside() {
        Aside aside;
        for (const Ref<ObjectiveElement>& objective : ObjectiveGraph::Current().CurrentObjectives()) {
            const ObjectiveState state = objective->State();
            if (!HasAny(state, ObjectiveState::Optional)) continue;
            ++aside.all;
            aside.reached += HasAny(state, ObjectiveState::Reached);
        }
        return aside;
    }

    /// Until the player can decide, or the level has ended. False if the battle hangs.
    bool RunToDecision() {
        constexpr int enough = 3000;  // a minute
        const Battleground& battle = Battleground::Current();
        for (int frame = 0; frame < enough; ++frame) {
            const bool isDecision = battle.CurrentPhase() == Phase::PlayerPlanification;
            if (battle.IsLevelEnding()) return true;
            aside = CountAside();
            run->RunFrames(1);  // nobody decides in the moment in which his turn begins
            if (isDecision) return true;
        }
        return false;
    }

    /// The level that is going on, to its end. With TURNS=1 it shows each.
    Result PlayLevel(Gamer& gamer) {
        constexpr int mostTurns = 40;
        Battleground& battle = Battleground::Current();
        auto hitpoints = [&] {
            return battle.MainPlayer() ? battle.MainPlayer()->Hitpoints()->Hitpoints() : 0;
        };
        for (int turn = 0; turn < mostTurns; ++turn) {
            if (!RunToDecision()) return {End::Hangs, turn, hitpoints()};
            if (battle.IsLevelEnding()) return {hitpoints() > 0 ? End::Won : End::Lost, turn, hitpoints()};
            gamer.Plan(battle);
            if (std::getenv("TURNS")) std::printf("turn %d\n%s", turn + 1, DrawField(battle).c_str());
            battle.EndPlayerMovement();
        }
        return {End::Open, mostTurns, hitpoints()};
    }

    Aside aside;  // of the level that is going on, or was the last
};

}  // namespace quib
