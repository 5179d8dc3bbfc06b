/*
 * Keeps the battle progress of a save: level states nested by chapter and level identifier, and
 * cleared objectives as flat text keys. A state stored under All speaks for a whole chapter or for
 * all chapters, so single levels are read through GetLevelState, which tries the broad entries
 * first. CompleteWins goes through the catalog's chapters and adds what the stored wins imply:
 * unlocked next levels, completed chapters, dialogue variables and a continue point. The game
 * counts as completed only by the stored states, objectives and chests, which are checked against
 * the catalog.
 */
#include <algorithm>
#include <boost/algorithm/string/case_conv.hpp>
#include <functional>
#include <ranges>

#include "engine/log/Log.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/save/GameSave.h"
#include "game/save/Identifiers.h"

/// The part of GameSave that deals with battles.
namespace quib {
namespace {

// Stands in for a level index when an All entry answers for the chapter. It is large enough for
// comparisons with real indices, but must not be used to index the levels.
constexpr int positionOfAll = 9999;

// Null without settings as well as for an unknown id. Both get logged, and callers have to test
// the result.
BattleChapter* FindChapter(const std::string& id) {
    const GameSettings* settings = Catalog::Current().Settings();
    BattleChapter* chapter = settings ? settings->FindChapter(id) : nullptr;
    Check(chapter, "GameSave: There is no chapter '{0}'", id);
    return chapter;
}

/// Logs an error and returns an empty string if the level has no chapter.
std::string ChapterIdOf(const BattleLevel& level) {
    if (!Check(bool(level.chapter), "GameSave: Level {0} belongs to no chapter", level.Name())) return "";
    return level.chapter->identifier;
}

/// Regardless of the game mode: finishing a demo doesn't complete the game.
bool AreAllLevels(const std::function<bool(const BattleLevel&)>& done) {
    const GameSettings* settings = Catalog::Current().Settings();
    // Without settings there is nothing to check against, so the answer is no.
    if (!settings) return false;
    for (const Ref<BattleChapter>& chapter : settings->chapters)
        if (chapter && !std::ranges::all_of(chapter->levels, [&](const Ref<BattleLevel>& level) {
                // Empty references count as done, so a gap in the chapter data can't keep the game
                // from being completed.
                return !level || done(*level);
            }))
            return false;
    return true;
}

}  // namespace

// The broadest entry wins: All in All, then All in the chapter, then the level itself. If a
// chapter holds All as Unlocked and one level as Completed, that level reads as Unlocked. A level
// without an entry is None.
GameSave::LevelState GameSave::GetLevelState(const std::string& chapterId, const std::string& levelId) const {
    static const std::string all(All);
    Check(!chapterId.empty() && !levelId.empty(), "GameSave: '{0}' '{1}' names no level", chapterId, levelId);
    auto find = [&](const std::string& chapter, const std::string& level) {
        const LevelStates* states = levels.Find(chapter);
        return states ? states->Find(level) : nullptr;
    };
    const LevelState* state = find(all, all);
    if (!state) state = find(chapterId, all);
    if (!state) state = find(chapterId, levelId);
    return state ? *state : LevelState::None;
}

GameSave::LevelState GameSave::GetLevelState(const BattleLevel& level) const {
    std::string chapterId = ChapterIdOf(level);
    return chapterId.empty() ? LevelState::None : GetLevelState(chapterId, level.identifier);
}

bool GameSave::IsLevelUnlocked(const BattleLevel& level) const {
    // Any state that ranks above None counts, so this depends on the order of the enum's values.
    return GetLevelState(level) > LevelState::None;
}

bool GameSave::IsLevelCompleted(const BattleLevel& level) const {
    return GetLevelState(level) == LevelState::Completed;
}

// Compares with the effective state, which may come from an All entry. If a level is Unlocked and
// None comes in, nothing happens without downgrade; with it, the level's own entry is removed.
void GameSave::SetLevelState(const std::string& chapterId, const std::string& levelId, LevelState state,
                             bool downgrade) {
    LevelState current = GetLevelState(chapterId, levelId);
    if (state == current || (state < current && !downgrade)) return;
    // None is stored as a missing entry, which GetLevelState reads as None again.
    if (state == LevelState::None)
        levels[chapterId].Remove(levelId);
    else
        levels[chapterId][levelId] = state;
    MarkWin();
}

void GameSave::SetLevelState(const BattleLevel& level, LevelState state, bool downgrade) {
    std::string chapterId = ChapterIdOf(level);
    if (!chapterId.empty()) SetLevelState(chapterId, level.identifier, state, downgrade);
}

// Writes an entry for each level that has an identifier, not one All entry. None empties the
// chapter's map instead, including an All entry in it.
void GameSave::SetLevelStateForWholeChapter(const std::string& chapterId, LevelState state, bool downgrade) {
    const BattleChapter* chapter = FindChapter(chapterId);
    if (!chapter) return;
    if (state == LevelState::None) {
        // Find doesn't create an entry, so resetting an untouched chapter leaves the save
        // unchanged.
        LevelStates* states = levels.Find(chapterId);
        if (!states) return;
        states->Clear();
        hasUnsavedChanges = true;
        return;
    }
    LevelStates& states = levels[chapterId];
    for (const Ref<BattleLevel>& level : chapter->levels) {
        if (!level || level->identifier.empty()) continue;
        // Creates a missing entry. A stored state that ranks higher than the new one survives
        // unless downgrade is set.
        LevelState& stored = states[level->identifier];
        if (downgrade || state >= stored) stored = state;
    }
    hasUnsavedChanges = true;
}

void GameSave::SetLevelStateForWholeChapter(const BattleChapter& chapter, LevelState state) {
    SetLevelStateForWholeChapter(chapter.identifier, state);
}

int GameSave::GetLastLevelWithState(const std::string& chapterId, LevelState minState) const {
    const BattleChapter* chapter = FindChapter(chapterId);
    return chapter ? GetLastLevelWithState(*chapter, minState) : -1;
}

// The result is an index into chapter.levels, positionOfAll if an All entry reaches minState, or
// -1 if nothing does. The search runs from the end, so gaps don't stop it: for Completed, None,
// Unlocked and a minState of Unlocked it returns 2.
int GameSave::GetLastLevelWithState(const BattleChapter& chapter, LevelState minState) const {
    static const std::string all(All);
    Check(!chapter.nonSequentialLevels, "GameSave: The levels of chapter {0} have no order",
          chapter.identifier);
    // An All entry below minState decides nothing here; the search then goes on with the single
    // levels.
    auto allHaveIt = [&](const LevelStates* states) {
        const LevelState* state = states ? states->Find(all) : nullptr;
        return state && *state >= minState;
    };
    const LevelStates* states = levels.Find(chapter.identifier);
    if (allHaveIt(levels.Find(all)) || allHaveIt(states)) return positionOfAll;
    if (!states) return -1;
    for (int i = int(chapter.levels.size()) - 1; i >= 0; --i) {
        const BattleLevel* level = chapter.levels[size_t(i)].Get();
        if (!level || level->identifier.empty()) continue;
        const LevelState* state = states->Find(level->identifier);
        if ((state ? *state : LevelState::None) >= minState) return i;
    }
    return -1;
}

// Turns -1 into 0, so a chapter without stored states yields its first level. positionOfAll passes
// through, so the result can lie beyond the chapter's levels.
int GameSave::GetLastUnlockedLevel(const std::string& chapterId) const {
    return std::max(0, GetLastLevelWithState(chapterId, LevelState::Unlocked));
}

int GameSave::GetLastUnlockedLevel(const BattleChapter& chapter) const {
    return std::max(0, GetLastLevelWithState(chapter, LevelState::Unlocked));
}

// Joins chapter, level index and objective: objective "NoDamage" of the level with index 2 in
// chapter "Forest" becomes "Forest:2:NoDamage". Since saves contain these keys, giving a level
// another index or renaming its chapter detaches it from objectives cleared earlier. An unknown
// objective is logged, but still gets a key.
std::string GameSave::ObjectiveIdentifier(const BattleLevel& level, const std::string& objectiveId) {
    Check(!objectiveId.empty() && Lists(level.objectives, objectiveId),
          "GameSave: Level {0} has no objective '{1}'", level.Name(), objectiveId);
    return ChapterIdOf(level) + ":" + std::to_string(level.levelIndex) + ":" + objectiveId;
}

bool GameSave::IsObjectiveCleared(const BattleLevel& level, const std::string& objectiveId) const {
    return Lists(clearedObjectives, ObjectiveIdentifier(level, objectiveId));
}

bool GameSave::AreObjectivesCleared(const BattleLevel& level, const Identifiers& objectiveIds) const {
    // all_of is true for an empty list, so that case is excluded first.
    return !objectiveIds.empty() && std::ranges::all_of(objectiveIds, [&](const std::string& id) {
        return IsObjectiveCleared(level, id);
    });
}

bool GameSave::AreAllObjectivesCleared() const {
    return AreAllLevels([&](const BattleLevel& level) {
        return std::ranges::all_of(level.objectives, [&](const std::string& objective) {
            // Blank entries are passed over here, because building a key for them would log an
            // error.
            return objective.empty() || IsObjectiveCleared(level, objective);
        });
    });
}

void GameSave::ClearObjective(const BattleLevel& level, const std::string& objectiveId, bool clear) {
    std::string key = ObjectiveIdentifier(level, objectiveId);
    // Leaves before MarkWin if nothing would change. This also keeps duplicates out of the list.
    if (Lists(clearedObjectives, key) == clear) return;
    MarkWin();
    if (!clear) return void(std::erase(clearedObjectives, key));
    clearedObjectives.push_back(std::move(key));
    // Has to follow the push_back, since the check reads the list. Taking an objective back can't
    // complete the game, so that branch returns earlier.
    CheckGameCompleted();
}

void GameSave::CompleteWins() {
    const GameSettings* settings = Catalog::Current().Settings();
    if (!settings) return;
    // Comes before the search for a continue point, which asks which chapters are completed.
    for (const Ref<BattleChapter>& chapter : settings->chapters)
        if (chapter) CompleteWins(*chapter);
    MarkFlightAsSeen();

    // A player who quit between the end of a chapter and the house still has to arrive there.
    if (continuePoint.chapterId.empty() || continuePoint.levelIndex != -1) return;
    // Here the continue point names a chapter but no level. That chapter is tried first, then the
    // completed ones from the last to the first, until one returns to a room.
    const BattleChapter* last = settings->FindChapter(continuePoint.chapterId);
    if (last && ContinueAfter(*last)) return;
    for (const Ref<BattleChapter>& chapter : settings->chapters | std::views::reverse)
        if (chapter && IsChapterCompleted(*chapter) && ContinueAfter(*chapter)) return;
}

/// Earlier versions of the game played the morning after the flight without saving the flight itself.
void GameSave::MarkFlightAsSeen() {
    if (std::ranges::count(playedDialogs, "House_Morning")) TellDialogues("flown");
}

void GameSave::TellDialogues(const std::string& event) {
    const std::string variable = "System.Boolean/$" + event;
    // An existing variable keeps its value, and repeated calls don't mark the save as changed. The
    // event "flown" becomes "System.Boolean/$flown".
    if (dialogVariables.Find(variable)) return;
    dialogVariables[variable] = "True";
    hasUnsavedChanges = true;
}

// Returns false and leaves the continue point alone if the chapter doesn't lead to a room.
bool GameSave::ContinueAfter(const BattleChapter& chapter) {
    const GameLoadReference& end = chapter.returnTo;
    if (end.load != GameLoadReference::LoadType::Room || !end.room) return false;
    SetContinuePoint(end.ToSaveReference());
    return true;
}

void GameSave::CompleteWins(const BattleChapter& chapter) {
    // A chapter without levels must not count as won, hence the start value of hasWonAll.
    bool hasWonLast = false, hasWonAll = !chapter.levels.empty();
    for (const Ref<BattleLevel>& level : chapter.levels) {
        const bool isWon = level && !level->identifier.empty() && IsLevelCompleted(*level);
        hasWonAll = hasWonAll && isWon;
        if (!isWon || chapter.nonSequentialLevels) continue;
        const BattleLevel* next = chapter.GetNextLevel(*level);
        if (next) SetLevelState(*next, LevelState::Unlocked);
        // Each won level overwrites this, so the last won one decides. If A, B and C follow each
        // other, wins in A and C give true, wins in A and B give false.
        hasWonLast = !next;
    }
    // A sequential chapter is over once its final level is won, even if an earlier win is missing.
    // Without an order, each level has to be won.
    const bool isOver = chapter.nonSequentialLevels ? hasWonAll : hasWonLast;
    if (isOver && !IsChapterCompleted(chapter)) CompleteChapter(chapter);
    // Asks again, because CompleteChapter may just have changed the answer. Chapters that were
    // completed earlier get past this too, and so receive a missing variable.
    if (!IsChapterCompleted(chapter) || chapter.nonSequentialLevels) return;
    // Usually the heroes' first talk at home sets this. Nobody hears it if another running game has won the
    // chapter, and the rocket would wait for it for ever.
    TellDialogues(boost::to_lower_copy(chapter.identifier) + "_done");
}

// Keeps no note of an earlier call: each check of a completed game tells the catalog again.
void GameSave::CheckGameCompleted() const {
    if (IsGameCompleted()) Catalog::Current().OnCompleted();
}

bool GameSave::IsGameCompleted() const {
    // A chest only matters in levels that have a chest item.
    return AreAllObjectivesCleared() && AreAllLevels([&](const BattleLevel& level) {
               return IsLevelCompleted(level) && (!level.chestItem || IsChestOpened(level));
           });
}

}  // namespace quib
