#pragma once

#include <boost/describe/enum.hpp>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields/StoredDictionary.h"
#include "game/catalog/GameSaveReference.h"

namespace quib {

class BattleChapter;
class DialogueReference;
class UnlockableItem;

/// The player's progress. SaveKeeper holds the current one; every change marks it to be written soon:
///
///     SaveKeeper::Current().Save()->CollectItem("QuibBingo");
///
/// Levels, rooms and so on are stored by identifier. A list whose only entry is "All" contains everything;
/// prepared saves use that.
class GameSave {
public:
    enum class LevelState { None = 0, Unlocked = 1, Completed = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(LevelState, None, Unlocked, Completed)

    using Identifiers = std::vector<std::string>;
    using Variables = StoredDictionary<std::string, std::string>;

    static constexpr std::string_view All = "All";
    static constexpr std::string_view Tutorial = "Tutorial";  // this chapter is always unlocked

    /// A read-only save is never written, such as a prepared one used for testing.
    bool ReadOnly() const { return isReadOnly; }
    void SetReadOnly(bool value) { isReadOnly = value; }
    bool HasUnsavedChanges() const { return hasUnsavedChanges; }
    void SetHasUnsavedChanges(bool value) {
        hasUnsavedChanges = value;
        hasUnsavedWins = hasUnsavedWins && value;
    }
    /// Whether there are unsaved wins, which the player would have to earn again. They are written at once.
    bool HasUnsavedWins() const { return hasUnsavedWins; }

    /// The copy is neither read-only nor changed.
    GameSave Clone() const;
    /// Combines both, so that no progress is lost. If they contradict each other, the first wins.
    static GameSave Merge(const GameSave& first, const GameSave& second);

    // Locations. Setting either of the last two also sets the continue point.
    const GameSaveReference& ContinuePoint() const { return continuePoint; }
    void SetContinuePoint(GameSaveReference value);
    /// Continues where the chapter returns to. Returns false if that isn't a room.
    bool ContinueAfter(const BattleChapter& chapter);
    void MarkFlightAsSeen();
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

    /// Combines the project's identifier and the node: "House_Kitchen_stove". Logs an error and returns an
    /// empty string if the reference isn't set.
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
    /// Whether the item in the level's chest has been collected.
    bool IsChestOpened(const BattleLevel& level) const;
    void OpenChest(const BattleLevel& level, bool open = true);

    LevelState GetLevelState(const std::string& chapterId, const std::string& levelId) const;
    LevelState GetLevelState(const BattleLevel& level) const;
    bool IsLevelUnlocked(const BattleLevel& level) const;
    bool IsLevelCompleted(const BattleLevel& level) const;
    /// Only raises the state, unless `downgrade` is set.
    void SetLevelState(const std::string& chapterId, const std::string& levelId, LevelState state,
                       bool downgrade = false);
    void SetLevelState(const BattleLevel& level, LevelState state, bool downgrade = false);
    void SetLevelStateForWholeChapter(const std::string& chapterId, LevelState state, bool downgrade = false);
    void SetLevelStateForWholeChapter(const BattleChapter& chapter, LevelState state);
    /// The index of the last level with at least this state: -1 if there is none, 9999 if all have it. The
    /// chapter's levels must have an order.
    int GetLastLevelWithState(const std::string& chapterId, LevelState minState) const;
    int GetLastLevelWithState(const BattleChapter& chapter, LevelState minState) const;
    /// 0 if there is none.
    int GetLastUnlockedLevel(const std::string& chapterId) const;
    int GetLastUnlockedLevel(const BattleChapter& chapter) const;

    /// Chapter, level index and objective: "Vorn:1:KillGoldChomper".
    static std::string ObjectiveIdentifier(const BattleLevel& level, const std::string& objectiveId);
    bool IsObjectiveCleared(const BattleLevel& level, const std::string& objectiveId) const;
    /// False if the list is empty.
    bool AreObjectivesCleared(const BattleLevel& level, const Identifiers& objectiveIds) const;
    /// Whether all objectives of the whole game are cleared.
    bool AreAllObjectivesCleared() const;
    void ClearObjective(const BattleLevel& level, const std::string& objectiveId, bool clear = true);

    // Variables of the house. Stored as text; text that isn't a number reads as 0.
    void SetAdventureVariable(const std::string& id, std::string text);
    void SetAdventureVariable(const std::string& id, int number);
    void SetAdventureVariable(const std::string& id, float number);
    bool TryGetAdventureVariable(const std::string& id, std::string& text) const;
    bool TryGetAdventureVariable(const std::string& id, int& number) const;
    bool TryGetAdventureVariable(const std::string& id, float& number) const;
    /// Null if there is none.
    const std::string* GetAdventureVariable(const std::string& id) const;
    int GetAdventureVariableInt(const std::string& id) const;
    float GetAdventureVariableFloat(const std::string& id) const;
    void SetAdventureFlag(const std::string& id, bool value = true);
    bool GetAdventureFlag(const std::string& id) const;

    int GetProgressiveAchievementCount(const std::string& id) const;
    void SetProgressiveAchievementCount(const std::string& id, int value);

    /// Repairs values the game itself can't have written.
    void AfterRead();
    /// Adds anything that should have followed from the player's wins but is missing, because the game was
    /// closed too early or the wins come from different devices.
    void CompleteWins();

private:
    using LevelStates = StoredDictionary<std::string, LevelState>;

    void CheckGameCompleted() const;
    bool IsGameCompleted() const;
    void MarkWin() { hasUnsavedChanges = hasUnsavedWins = true; }
    void CompleteWins(const BattleChapter& chapter);
    /// Sets a variable that dialogues check, such as "vorn_done".
    void TellDialogues(const std::string& event);

    GameSaveReference continuePoint;
    GameSaveReference lastAdventureLocation;
    GameSaveReference lastBattleLocation;
    Identifiers unlockedChapters;
    Identifiers completedChapters;
    Identifiers playedDialogs;
    Variables dialogVariables;
    Identifiers collectedItems;
    Variables adventureVariables;
    StoredDictionary<std::string, LevelStates> levels;  // by chapter, then by level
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
