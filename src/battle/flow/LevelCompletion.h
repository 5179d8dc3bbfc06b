#pragma once

#include <optional>

#include "engine/routines/Routine.h"
#include "game/catalog/LoadSettings.h"

namespace quib {

class BattleChapter;
class BattleLevel;
class LevelRun;

/// What follows after a victory.
struct LevelCompletion {
    std::optional<LoadSettings> loadSettings{};  // for whatever comes next; empty: the usual ones
    bool endsChapter = false;                    // even if the chapter has more levels
};

/// Saves the victory and unlocks what follows: the next level, or the end of the chapter. Harmless to repeat.
void SaveVictory(const BattleLevel& level);
void SaveChapterEnd(const BattleChapter& chapter);

/// Plays the dialogue and the comic at the end of the level, then loads the next level or ends the chapter.
Routine CompleteLevelAndContinue(Ref<LevelRun> run, LevelCompletion completion);

/// Loads the scene that the chapter returns to.
void LeaveChapter(BattleChapter& chapter);

}  // namespace quib
