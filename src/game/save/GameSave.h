#pragma once

#include <boost/describe/enum.hpp>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/StoredDictionary.h"
#include "game/catalog/GameSaveReference.h"

namespace quib {

class BattleChapter;
class DialogueReference;
class UnlockableItem;

/// How far the player has come. The save keeper holds the current one; every change marks it, so that it is
/// written soon:
///
///     SaveKeeper::Current().Save()->CollectItem("QuibBingo");
///
/// Levels, rooms and the like are kept by their identifiers. A list that holds nothing but "All" holds every
/// one, which prepared saves use.
class GameSave {
public:
    enum class LevelState { None = 0, Unlocked = 1, Completed = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(LevelState, None, Unlocked, Completed)

    using Identifiers = std::vector<std::string>;
    using Variables = StoredDictionary<std::string, std::string>;

    static constexpr std::string_view All = "All";
    static constexpr std::string_view Tutorial = "Tutorial";  // the chapter that is always unlocked

    /// Never written, such as a prepared one that is tried out.
    bool ReadOnly() const { return isReadOnly; }
    void SetReadOnly(bool value) { isReadOnly = value; }
    bool HasUnsavedChanges() const { return hasUnsavedChanges; }
    void SetHasUnsavedChanges(bool value) {
        hasUnsavedChanges = value;
        hasUnsavedWins = hasUnsavedWins && value;
    }
    /// Something that the player would have to win again. It is worth writing at once.
    bool HasUnsavedWins() const { return hasUnsavedWins; }

    /// Neither read-only nor changed.
    GameSave Clone() const;
    /// Both put together, so that nothing the player has done is lost. Where they can't both be right, the
    /// first one is.
    static GameSave Merge(const GameSave& first, const GameSave& second);

    // Places. The two last ones also become the one where Continue goes on.
    const GameSaveReference& ContinuePoint() const { return continuePoint; }
    void SetContinuePoint(GameSaveReference value);
    /// There where its end is told. False if that is in no room.
    bool ContinueAfter(const BattleChapter& chapter);
    void RememberFlight();
    const GameSaveReference& LastAdventureLocation() const { return lastAdventureLocation; }
    void SetLastAdventureLocation(GameSaveReference value);
    const GameSaveReference& LastBattleLocation() const { return lastBattleLocation; }
    void SetLastBattleLocation(GameSaveReference value);

    bool IsChapterUnlocked(const std::string& id) const;
    bool IsChapterUnlocked(const BattleChapter& chapter) const;
    void UnlockChapter(const std::string& id, bool unlocked = true);
    void UnlockChapter(const BattleChapter& chapter, bool unlocked = true);
    bool IsChapterCompleted(const std::string& id) const;
    bool IsChapterCompleted(const BattleChapter& chapter) const;
    void CompleteChapter(const std::string& id, bool complete = true);
    void CompleteChapter(const BattleChapter& chapter, bool complete = true);

    /// "House_Kitchen_stove": that of its project in the game's settings, and its node. Empty, and a logged
    /// error, if there is none.
    static std::string GetDialogueIdentifier(const DialogueReference& dialogue);
    bool HasDialogBeenPlayed(const DialogueReference& dialogue) const;
    void MarkDialogAsPlayed(const DialogueReference& dialogue, bool played = true);
    bool AreDialogsMarkedAsPlayed(std::span<const std::string_view> identifiers) const;
    bool AreAllDialogsMarkedAsPlayed() const;
    void MarkAllDialogsAsPlayed(bool played = true);
    const Variables& DialogVariables() const { return dialogVariables; }
    void SetDialogVariables(Variables value);

    bool IsItemCollected(const std::string& id) const;
    bool IsItemCollected(const UnlockableItem& item) const;
    bool AreItemsCollected(std::span<const std::string_view> identifiers) const;
    void CollectItem(const std::string& id, bool collect = true);
    void CollectItem(const UnlockableItem& item);
    /// The item in the chest of a level.
    bool IsChestOpened(const BattleLevel& level) const;
    void OpenChest(const BattleLevel& level, bool open = true);

    LevelState GetLevelState(const std::string& chapterId, const std::string& levelId) const;
    LevelState GetLevelState(const BattleLevel& level) const;
    bool IsLevelUnlocked(const BattleLevel& level) const;
    bool IsLevelCompleted(const BattleLevel& level) const;
    /// Never lowers it, unless told to.
    void SetLevelState(const std::string& chapterId, const std::string& levelId, LevelState state,
                       bool downgrade = false);
    void SetLevelState(const BattleLevel& level, LevelState state, bool downgrade = false);
    void SetLevelStateForWholeChapter(const std::string& chapterId, LevelState state, bool downgrade = false);
    void SetLevelStateForWholeChapter(const BattleChapter& chapter, LevelState state);
    /// Its position in the chapter, whose levels must have an order; -1 if there is none, 9999 if all have
    /// it.
    int GetLastLevelWithState(const std::string& chapterId, LevelState minState) const;
    int GetLastLevelWithState(const BattleChapter& chapter, LevelState minState) const;
    /// The first one if there is none.
    int GetLastUnlockedLevel(const std::string& chapterId) const;
    int GetLastUnlockedLevel(const BattleChapter& chapter) const;

    /// "Vorn:1:KillGoldChomper": of the chapter, the level's index and the objective.
    static std::string ObjectiveIdentifier(const BattleLevel& level, const std::string& objectiveId);
    bool IsObjectiveCleared(const BattleLevel& level, const std::string& objectiveId) const;
    /// False if there are none.
    bool AreObjectivesCleared(const BattleLevel& level, const Identifiers& objectiveIds) const;
    /// Whether the objectives of the whole game are.
    bool AreAllObjectivesCleared() const;
    void ClearObjective(const BattleLevel& level, const std::string& objectiveId, bool clear = true);

    // The memory of the adventure. Everything is kept as text; anything read as a number that isn't one
    // counts as 0.
    void SetAdventureVariable(const std::string& id, std::string text);
    void SetAdventureVariable(const std::string& id, int number);
    void SetAdventureVariable(const std::string& id, float number);
    bool TryGetAdventureVariable(const std::string& id, std::string& text) const;
    bool TryGetAdventureVariable(const std::string& id, int& number) const;
    bool TryGetAdventureVariable(const std::string& id, float& number) const;
    /// None if there is no such one.
    const std::string* GetAdventureVariable(const std::string& id) const;
    int GetAdventureVariableInt(const std::string& id) const;
    float GetAdventureVariableFloat(const std::string& id) const;
    void SetAdventureFlag(const std::string& id, bool value = true);
    bool GetAdventureFlag(const std::string& id) const;

    int GetProgressiveAchievementCount(const std::string& id) const;
    void SetProgressiveAchievementCount(const std::string& id, int value);

    /// Repairs what the game itself can't have written.
    void AfterRead();
    /// Adds what belongs to the player's victories, should it be missing: the game was closed too early, or
    /// one half was won on another device.
    void CompleteWins();

private:
    using LevelStates = StoredDictionary<std::string, LevelState>;

    void CheckGameCompleted() const;
    bool IsGameCompleted() const;
    void MarkWin() { hasUnsavedChanges = hasUnsavedWins = true; }
    void CompleteWins(const BattleChapter& chapter);

    GameSaveReference continuePoint;
    GameSaveReference lastAdventureLocation;
    GameSaveReference lastBattleLocation;
    Identifiers unlockedChapters;
    Identifiers completedChapters;
    Identifiers playedDialogs;
    Variables dialogVariables;
    Identifiers collectedItems;
    Variables adventureVariables;
    StoredDictionary<std::string, LevelStates> levels;  // by chapter and level
    Identifiers clearedObjectives;
    StoredDictionary<std::string, int> progressiveAchievementCounters;

    bool isReadOnly = false;
    bool hasUnsavedChanges = false;
    bool hasUnsavedWins = false;

    BOOST_DESCRIBE_CLASS(GameSave, (), (), (),
                         (continuePoint, lastAdventureLocation, lastBattleLocation, unlockedChapters,
                          completedChapters, playedDialogs, dialogVariables, collectedItems,
                          adventureVariables, levels, clearedObjectives, progressiveAchievementCounters))
};

}  // namespace quib
