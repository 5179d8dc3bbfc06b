#pragma once

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <sstream>

#include "app/WholeGameTest.h"
#include "app/player/FieldDrawing.h"
#include "app/player/SkilledPlayer.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"

namespace quib {

/// A simulated player plays whole shipped levels, from the first dialogue to the end.
class PlayerTest : public WholeGameTest {
protected:
    enum class End { Hangs, Open, Lost, Won };
    struct Result {
        End end = End::Hangs;
        int turns = 0;
        int hitpoints = 0;  // that are left
        int harm = 0;       // that the heroes have suffered
    };

    /// LEVELS can list levels or chapters.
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

    /// Runs until the player can decide and sees the plan's outcome, or the level has ended. False if the
    /// battle hangs.
    bool RunToDecision() {
        constexpr int enough = 3000;  // a minute
        constexpr int firstLook = 3;
        const Battleground& battle = Battleground::Current();
        for (int frame = 0; frame < enough; ++frame) {
            const bool isDecision = battle.CurrentPhase() == Phase::PlayerPlanification;
            if (battle.IsLevelEnding()) return true;
            run->RunFrames(isDecision ? firstLook : 1);
            if (isDecision) return true;
        }
        return false;
    }

    /// Plays the current level to its end. TURNS=1 prints each turn.
    Result PlayLevel(Player& player, int mostTurns = 40) {
        Battleground& battle = Battleground::Current();
        const HeroDamageCounter harm;
        auto result = [&](End end, int turns) {
            const int left = battle.MainPlayer() ? battle.MainPlayer()->Hitpoints()->Hitpoints() : 0;
            return Result{end == End::Won && left <= 0 ? End::Lost : end, turns, left, harm.sum};
        };
        for (int turn = 0; turn < mostTurns; ++turn) {
            if (!RunToDecision()) return result(End::Hangs, turn);
            if (battle.IsLevelEnding()) return result(End::Won, turn);
            player.Plan(battle);
            if (std::getenv("TURNS")) std::printf("turn %d\n%s", turn + 1, DrawField(battle).c_str());
            battle.EndPlayerMovement();
        }
        return result(End::Open, mostTurns);
    }

private:
    /// Counts the damage done to the heroes from now on.
    struct HeroDamageCounter : Tracked {
        HeroDamageCounter() { Battle().OnAttackTaken.Subscribe(this, &HeroDamageCounter::Add); }
        void Add(const ElementAttack& attack, DamageResult result) {
            const bool isHero = attack.target && attack.target->Is(ElementKind::Player);
            if (!isHero || WasIgnored(result)) return;
            sum += std::clamp(attack.damage, 0, 100);
            const Ref<CellElement> striker = attack.OriginOrAttacker();
            if (std::getenv("TURNS"))
                std::printf("  %s hurts %s: %d\n", striker ? striker->Owner().Name().c_str() : "something",
                            attack.target->Owner().Name().c_str(), attack.damage);
        }
        int sum = 0;
    };
};

}  // namespace quib
