#include "game/save/GameSave.h"

#include <algorithm>
#include <charconv>

#include "engine/data/Record.h"
#include "engine/log/Log.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/UnlockableItem.h"

namespace quib {
namespace {

using Identifiers = GameSave::Identifiers;

constexpr int positionOfAll = 9999;

bool IsAll(const Identifiers& list) {
    return list.size() == 1 && list[0] == GameSave::All;
}

bool Lists(const Identifiers& list, std::string_view id) {
    return std::ranges::find(list, id) != list.end();
}

/// Also what "All" stands for.
bool Holds(const Identifiers& list, std::string_view id) {
    return IsAll(list) || Lists(list, id);
}

bool HoldsEach(const Identifiers& list, std::span<const std::string_view> ids) {
    return !list.empty() && std::ranges::all_of(ids, [&](std::string_view id) { return Holds(list, id); });
}

std::string KeyOf(std::string_view text) {
    return std::string(text);
}

BattleChapter* FindChapter(const std::string& id) {
    const GameSettings* settings = Catalog::Current().Settings();
    BattleChapter* chapter = settings ? settings->FindChapter(id) : nullptr;
    Check(chapter, "GameSave: There is no chapter '{0}'", id);
    return chapter;
}

/// Empty, and a logged error, if it belongs to none.
std::string ChapterIdOf(const BattleLevel& level) {
    if (!Check(bool(level.chapter), "GameSave: Level {0} belongs to no chapter", level.Name())) return "";
    return level.chapter->identifier;
}

template <class Number>
std::string TextOf(Number number) {
    char digits[32];
    return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

/// 0 unless the whole text is such a number.
template <class Number>
bool ReadNumber(const std::string* text, Number& number) {
    number = 0;
    if (!text) return false;
    const char* end = text->data() + text->size();
    Number read = 0;
    auto result = std::from_chars(text->data(), end, read);
    if (result.ec != std::errc() || result.ptr != end) return false;
    number = read;
    return true;
}

}  // namespace

GameSave GameSave::Clone() const {
    GameSave clone = *this;
    clone.isReadOnly = clone.hasUnsavedChanges = false;
    return clone;
}

void GameSave::AfterRead() {
    for (auto& [id, count] : progressiveAchievementCounters)
        count = std::max(count, 0);
}

void GameSave::SetContinuePoint(GameSaveReference value) {
    continuePoint = std::move(value);
    hasUnsavedChanges = true;
}

void GameSave::SetLastAdventureLocation(GameSaveReference value) {
    lastAdventureLocation = value;
    SetContinuePoint(std::move(value));
}

void GameSave::SetLastBattleLocation(GameSaveReference value) {
    lastBattleLocation = value;
    SetContinuePoint(std::move(value));
}

bool GameSave::IsChapterUnlocked(const std::string& id) const {
    return id == Tutorial || Holds(unlockedChapters, id);
}

bool GameSave::IsChapterUnlocked(const BattleChapter& chapter) const {
    return IsChapterUnlocked(chapter.identifier);
}

void GameSave::UnlockChapter(const std::string& id, bool unlocked) {
    if (!unlocked && unlockedChapters.empty()) return;
    if (!unlocked)
        std::erase(unlockedChapters, id);
    else if (!IsChapterUnlocked(id))
        unlockedChapters.push_back(id);
    hasUnsavedChanges = true;
}

void GameSave::UnlockChapter(const BattleChapter& chapter, bool unlocked) {
    UnlockChapter(chapter.identifier, unlocked);
}

bool GameSave::IsChapterCompleted(const std::string& id) const {
    return Holds(completedChapters, id);
}

bool GameSave::IsChapterCompleted(const BattleChapter& chapter) const {
    return IsChapterCompleted(chapter.identifier);
}

void GameSave::CompleteChapter(const std::string& id, bool complete) {
    if (!complete && completedChapters.empty()) return;
    hasUnsavedChanges = true;
    if (!complete) {
        std::erase(completedChapters, id);
    } else if (!IsChapterCompleted(id)) {
        completedChapters.push_back(id);
        CheckGameCompleted();
    }
}

void GameSave::CompleteChapter(const BattleChapter& chapter, bool complete) {
    CompleteChapter(chapter.identifier, complete);
}

std::string GameSave::GetDialogueIdentifier(const DialogueReference& dialogue) {
    if (!Check(dialogue.IsSet(), "DialogueReference.Identifier: Cannot get identifier, reference not set"))
        return "";
    const GameSettings* settings = Catalog::Current().Settings();
    if (!Check(settings, "DialogueReference.Identifier: Cannot get identifier, GameSettings not available"))
        return "";
    for (const auto& [id, project] : settings->dialogueProjectIDs)
        if (project == dialogue.project) return id + "_" + dialogue.nodeName;
    std::string name = dialogue.project->Name();
    LogWarning("DialogueReference.Identifier: No ID defined for DialogueProject {0}, falling back to name",
               name);
    return name + "_" + dialogue.nodeName;
}

bool GameSave::HasDialogBeenPlayed(const DialogueReference& dialogue) const {
    if (IsAll(playedDialogs)) return true;
    std::string id = GetDialogueIdentifier(dialogue);
    return !id.empty() && Lists(playedDialogs, id);
}

void GameSave::MarkDialogAsPlayed(const DialogueReference& dialogue, bool played) {
    std::string id = GetDialogueIdentifier(dialogue);
    if (id.empty() || (!played && playedDialogs.empty())) return;
    if (!played)
        std::erase(playedDialogs, id);
    else if (!Holds(playedDialogs, id))
        playedDialogs.push_back(id);
    hasUnsavedChanges = true;
}

bool GameSave::AreDialogsMarkedAsPlayed(std::span<const std::string_view> identifiers) const {
    return HoldsEach(playedDialogs, identifiers);
}

bool GameSave::AreAllDialogsMarkedAsPlayed() const {
    return IsAll(playedDialogs);
}

void GameSave::MarkAllDialogsAsPlayed(bool played) {
    if (!played && playedDialogs.empty()) return;
    playedDialogs.clear();
    if (played) playedDialogs.push_back(KeyOf(All));
    hasUnsavedChanges = true;
}

void GameSave::SetDialogVariables(Variables value) {
    dialogVariables = std::move(value);
    hasUnsavedChanges = true;
}

bool GameSave::IsItemCollected(const std::string& id) const {
    return Holds(collectedItems, id);
}

bool GameSave::IsItemCollected(const UnlockableItem& item) const {
    return IsItemCollected(item.identifier);
}

bool GameSave::AreItemsCollected(std::span<const std::string_view> identifiers) const {
    return HoldsEach(collectedItems, identifiers);
}

void GameSave::CollectItem(const std::string& id, bool collect) {
    if (collect ? IsItemCollected(id) : collectedItems.empty()) return;
    hasUnsavedChanges = true;
    if (!collect) return void(std::erase(collectedItems, id));
    collectedItems.push_back(id);
    CheckGameCompleted();
}

void GameSave::CollectItem(const UnlockableItem& item) {
    CollectItem(item.identifier);
}

bool GameSave::IsChestOpened(const BattleLevel& level) const {
    return Check(bool(level.chestItem), "GameSave: Level {0} has no chest item", level.Name()) &&
           IsItemCollected(*level.chestItem);
}

void GameSave::OpenChest(const BattleLevel& level, bool open) {
    if (Check(bool(level.chestItem), "GameSave: Level {0} has no chest item", level.Name()))
        CollectItem(level.chestItem->identifier, open);
}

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
    return GetLevelState(level) > LevelState::None;
}

bool GameSave::IsLevelCompleted(const BattleLevel& level) const {
    return GetLevelState(level) == LevelState::Completed;
}

void GameSave::SetLevelState(const std::string& chapterId, const std::string& levelId, LevelState state,
                             bool downgrade) {
    LevelState current = GetLevelState(chapterId, levelId);
    if (state == current || (state < current && !downgrade)) return;
    if (state == LevelState::None)
        levels[chapterId].Remove(levelId);
    else
        levels[chapterId][levelId] = state;
    hasUnsavedChanges = true;
}

void GameSave::SetLevelState(const BattleLevel& level, LevelState state, bool downgrade) {
    std::string chapterId = ChapterIdOf(level);
    if (!chapterId.empty()) SetLevelState(chapterId, level.identifier, state, downgrade);
}

void GameSave::SetLevelStateForWholeChapter(const std::string& chapterId, LevelState state, bool downgrade) {
    const BattleChapter* chapter = FindChapter(chapterId);
    if (!chapter) return;
    if (state == LevelState::None) {
        LevelStates* states = levels.Find(chapterId);
        if (!states) return;
        states->Clear();
        hasUnsavedChanges = true;
        return;
    }
    LevelStates& states = levels[chapterId];
    for (const Ref<BattleLevel>& level : chapter->levels) {
        if (!level || level->identifier.empty()) continue;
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

int GameSave::GetLastLevelWithState(const BattleChapter& chapter, LevelState minState) const {
    static const std::string all(All);
    Check(!chapter.nonSequentialLevels, "GameSave: The levels of chapter {0} have no order",
          chapter.identifier);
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

int GameSave::GetLastUnlockedLevel(const std::string& chapterId) const {
    return std::max(0, GetLastLevelWithState(chapterId, LevelState::Unlocked));
}

int GameSave::GetLastUnlockedLevel(const BattleChapter& chapter) const {
    return std::max(0, GetLastLevelWithState(chapter, LevelState::Unlocked));
}

std::string GameSave::ObjectiveIdentifier(const BattleLevel& level, const std::string& objectiveId) {
    Check(!objectiveId.empty() && Lists(level.objectives, objectiveId),
          "GameSave: Level {0} has no objective '{1}'", level.Name(), objectiveId);
    return ChapterIdOf(level) + ":" + std::to_string(level.levelIndex) + ":" + objectiveId;
}

bool GameSave::IsObjectiveCleared(const BattleLevel& level, const std::string& objectiveId) const {
    return Lists(clearedObjectives, ObjectiveIdentifier(level, objectiveId));
}

bool GameSave::AreObjectivesCleared(const BattleLevel& level, const Identifiers& objectiveIds) const {
    return !objectiveIds.empty() && std::ranges::all_of(objectiveIds, [&](const std::string& id) {
        return IsObjectiveCleared(level, id);
    });
}

bool GameSave::AreObjectivesCleared(std::span<const std::string_view> keys) const {
    return !keys.empty() &&
           std::ranges::all_of(keys, [&](std::string_view key) { return Lists(clearedObjectives, key); });
}

void GameSave::ClearObjective(const BattleLevel& level, const std::string& objectiveId, bool clear) {
    std::string key = ObjectiveIdentifier(level, objectiveId);
    if (Lists(clearedObjectives, key) == clear) return;
    if (clear)
        clearedObjectives.push_back(std::move(key));
    else
        std::erase(clearedObjectives, key);
    hasUnsavedChanges = true;
}

void GameSave::SetAdventureVariable(const std::string& id, std::string text) {
    Check(!id.empty(), "GameSave: An adventure variable needs a name");
    adventureVariables[id] = std::move(text);
    hasUnsavedChanges = true;
}

void GameSave::SetAdventureVariable(const std::string& id, int number) {
    SetAdventureVariable(id, TextOf(number));
}

void GameSave::SetAdventureVariable(const std::string& id, float number) {
    SetAdventureVariable(id, TextOf(number));
}

const std::string* GameSave::GetAdventureVariable(const std::string& id) const {
    Check(!id.empty(), "GameSave: An adventure variable needs a name");
    return adventureVariables.Find(id);
}

bool GameSave::TryGetAdventureVariable(const std::string& id, std::string& text) const {
    const std::string* stored = GetAdventureVariable(id);
    text = stored ? *stored : "";
    return stored;
}

bool GameSave::TryGetAdventureVariable(const std::string& id, int& number) const {
    return ReadNumber(GetAdventureVariable(id), number);
}

bool GameSave::TryGetAdventureVariable(const std::string& id, float& number) const {
    return ReadNumber(GetAdventureVariable(id), number);
}

int GameSave::GetAdventureVariableInt(const std::string& id) const {
    int number = 0;
    TryGetAdventureVariable(id, number);
    return number;
}

float GameSave::GetAdventureVariableFloat(const std::string& id) const {
    float number = 0;
    TryGetAdventureVariable(id, number);
    return number;
}

void GameSave::SetAdventureFlag(const std::string& id, bool value) {
    SetAdventureVariable(id, std::string(value ? "True" : "False"));
}

bool GameSave::GetAdventureFlag(const std::string& id) const {
    const std::string* text = GetAdventureVariable(id);
    constexpr std::string_view yes = "true";
    return text && std::ranges::equal(*text, yes, [](char one, char other) { return (one | 0x20) == other; });
}

int GameSave::GetProgressiveAchievementCount(const std::string& id) const {
    const int* count = progressiveAchievementCounters.Find(id);
    return count ? *count : 0;
}

void GameSave::SetProgressiveAchievementCount(const std::string& id, int value) {
    Check(!id.empty(), "GameSave: An achievement needs a name");
    progressiveAchievementCounters[id] = value;
    hasUnsavedChanges = true;
}

void GameSave::CheckGameCompleted() const {
    if (IsGameCompleted()) Catalog::Current().OnCompleted();
}

/// Whatever the mode: a demo is never the whole game.
bool GameSave::IsGameCompleted() const {
    const GameSettings* settings = Catalog::Current().Settings();
    if (!settings) return false;
    for (const Ref<BattleChapter>& chapter : settings->chapters) {
        if (!chapter) continue;
        for (const Ref<BattleLevel>& level : chapter->levels) {
            if (!level) continue;
            if (!IsLevelCompleted(*level) || (level->chestItem && !IsChestOpened(*level))) return false;
            for (const std::string& objective : level->objectives)
                if (!objective.empty() && !IsObjectiveCleared(*level, objective)) return false;
        }
    }
    return true;
}

}  // namespace quib
