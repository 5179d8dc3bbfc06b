#pragma once

#include <optional>

#include "engine/routines/Routine.h"
#include "game/catalog/LoadSettings.h"

namespace quib {

class BattleChapter;
class LevelRun;

/// How a level goes on that is won.
struct LevelCompletion {
    std::optional<LoadSettings> loadSettings{};  // of what comes next; none: the usual ones
    bool endsChapter = false;                    // also if the chapter has more levels
};

/// What is told at the end of the level; then the next one is loaded, or the chapter ends.
Routine CompleteLevelAndGoOn(Ref<LevelRun> run, LevelCompletion completion);

/// It is done: saves that, and goes where the chapter leads.
void EndChapter(BattleChapter& chapter);

}  // namespace quib
