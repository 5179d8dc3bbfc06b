#pragma once

#include <optional>

#include "engine/routines/Routine.h"
#include "game/catalog/LoadSettings.h"

namespace quib {

class BattleChapter;
class BattleLevel;
class LevelRun;

/// What follows when a level is won.
struct LevelCompletion {
    std::optional<LoadSettings> loadSettings{};  // of what comes next; none: the usual ones
    bool endsChapter = false;                    // even if the chapter has more levels
};

/// With the way on: the next level, or what the end of the chapter brings. As often as one likes.
void SaveVictory(const BattleLevel& level);
void SaveChapterEnd(const BattleChapter& chapter);

/// What is told at the end of the level; then the next one is loaded, or the chapter ends.
Routine CompleteLevelAndGoOn(Ref<LevelRun> run, LevelCompletion completion);

/// Goes where it leads.
void LeaveChapter(BattleChapter& chapter);

}  // namespace quib
