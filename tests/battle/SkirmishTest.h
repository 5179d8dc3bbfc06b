#pragma once

#include "battle/SkirmishData.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"

namespace quib {

/// A level with heroes and monsters that the test draws, played turn by turn:
///
///     Play({"Q..c", "V..."});
///     hero->gamepad.OnMove({1, 0});
///     EndTurn();
class SkirmishTest : public FileTest {
protected:
    /// Runs until the player's first decision.
    void Play(const std::vector<std::string>& field) {
        for (const auto& [path, text] : SkirmishData(field))
            Write(path, text);
        world.scenes.Load("level.json");
        RunFrames(1);
        grid = world.scenes.FindFirst<Grid>();
        battle.StartLevel(*grid);
        RunFrames(2);
    }

    /// Runs until the player can decide again, or the level has ended.
    void EndTurn() {
        battle.EndPlayerMovement();
        RunToDecision();
    }
    void RunToDecision() {
        constexpr int enough = 3000;  // a minute
        int frames = 0;
        while (battle.CurrentPhase() != Phase::PlayerPlanification &&
               battle.CurrentPhase() != Phase::LevelEnd) {
            ASSERT_LT(++frames, enough) << "the battle hangs in phase " << int(battle.CurrentPhase());
            RunFrames(1);
        }
    }

    Cell& At(glm::ivec2 coords) { return grid->CellAt(coords); }
    template <class T = CellElement>
    T* ElementAt(glm::ivec2 coords) {
        for (const Ref<CellElement>& element : At(coords).Elements())
            if (auto* found = dynamic_cast<T*>(element.Get())) return found;
        return nullptr;
    }

    Battleground& battle = Make<Battleground>("Battle");
    Ref<Grid> grid;
};

}  // namespace quib
