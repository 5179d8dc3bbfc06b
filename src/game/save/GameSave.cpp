/*
 * Answers questions about the player's progress and changes it, while recording how soon it must
 * be written. Changes to chapters and items go through MarkWin, which makes AutoSave write without
 * waiting for its interval; locations, dialogues, variables and counters only set
 * hasUnsavedChanges. Overloads that take a chapter or item pass its identifier on to those that
 * take text, so the rules are kept in one place. Numbers and flags of the house are converted to
 * text on the way in and parsed again on the way out.
 */
#include "game/save/GameSave.h"

#include <algorithm>
#include <charconv>

#include "engine/basics/ReadNumber.h"
#include "engine/log/Log.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/Identifiers.h"

namespace quib {
namespace {

// Gives the shortest text that reads back as the same number, whatever the locale: 0.5f becomes
// "0.5".
template <class Number>
std::string TextOf(Number number) {
    // Enough for any int, which needs at most 11 characters, and for the shortest form of any
    // float, so the conversion can't run out of room.
    char digits[32];
    return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

/// Returns false and sets 0 if the text isn't a number.
template <class Number>
bool Read(const std::string* text, Number& number) {
    const std::optional<Number> read = text ? ReadNumber<Number>(*text) : std::nullopt;
    number = read.value_or(0);
    return read.has_value();
}

}  // namespace

GameSave GameSave::Clone() const {
    GameSave clone = *this;
    clone.isReadOnly = false;
    // Also clears the mark for unsaved wins, which the copy would otherwise inherit.
    clone.SetHasUnsavedChanges(false);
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
    // Copied first and moved afterwards, since the value is needed twice and is no longer usable
    // once moved.
    lastAdventureLocation = value;
    SetContinuePoint(std::move(value));
}

void GameSave::SetLastBattleLocation(GameSaveReference value) {
    lastBattleLocation = value;
    SetContinuePoint(std::move(value));
}

bool GameSave::IsChapterUnlocked(const std::string& id) const {
    // The tutorial needs no entry in the list, so locking it has no effect on this answer.
    return id == Tutorial || Holds(unlockedChapters, id);
}

bool GameSave::IsChapterUnlocked(const BattleChapter& chapter) const {
    return IsChapterUnlocked(chapter.identifier);
}

void GameSave::UnlockChapter(const std::string& id, bool unlocked) {
    // Nothing can be locked in an empty list, so the save isn't marked as changed.
    if (!unlocked && unlockedChapters.empty()) return;
    if (!unlocked)
        std::erase(unlockedChapters, id);
    else if (!IsChapterUnlocked(id))
        unlockedChapters.push_back(id);
    MarkWin();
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
    MarkWin();
    if (!complete) {
        std::erase(completedChapters, id);
    } else if (!IsChapterCompleted(id)) {
        // Added before the check for a completed game, so that the check already sees this
        // chapter. Completing a chapter again adds no duplicate and skips the check.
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
    // The settings map identifiers to projects, so this searches by value, and the first match
    // wins. "House" with the node "Kitchen_stove" gives "House_Kitchen_stove".
    for (const auto& [id, project] : settings->dialogueProjectIDs)
        if (project == dialogue.project) return id + "_" + dialogue.nodeName;
    // Saves contain the resulting text. If the project is given an identifier later, dialogues
    // saved under its name no longer match.
    std::string name = dialogue.project->Name();
    LogWarning("DialogueReference.Identifier: No ID defined for DialogueProject {0}, falling back to name",
               name);
    return name + "_" + dialogue.nodeName;
}

bool GameSave::HasDialogBeenPlayed(const DialogueReference& dialogue) const {
    // Comes first, because a save with all dialogues played can answer without an identifier.
    if (IsAll(playedDialogs)) return true;
    std::string id = GetDialogueIdentifier(dialogue);
    return !id.empty() && Lists(playedDialogs, id);
}

void GameSave::MarkDialogAsPlayed(const DialogueReference& dialogue, bool played) {
    std::string id = GetDialogueIdentifier(dialogue);
    // Without an identifier there is nothing to store, and an empty list has nothing to remove.
    // Both cases leave the save unmarked.
    if (id.empty() || (!played && playedDialogs.empty())) return;
    if (!played)
        std::erase(playedDialogs, id);
    else if (!Holds(playedDialogs, id))
        playedDialogs.push_back(id);
    // This isn't a win, so it waits for the next regular write.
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
    // Cleared in both cases, because "All" counts only as the sole entry. The single records are
    // lost: after marking all and unmarking all, no dialogue is played.
    playedDialogs.clear();
    if (played) playedDialogs.emplace_back(All);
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
    // Returns if there is nothing to do: the item is already collected, or is to be removed from
    // an empty list. Collecting an item twice thus neither adds a duplicate nor triggers an
    // immediate write.
    if (collect ? IsItemCollected(id) : collectedItems.empty()) return;
    MarkWin();
    // Removing an item can't complete the game, so the check below is skipped.
    if (!collect) return void(std::erase(collectedItems, id));
    collectedItems.push_back(id);
    CheckGameCompleted();
}

void GameSave::CollectItem(const UnlockableItem& item) {
    CollectItem(item.identifier);
}

bool GameSave::IsChestOpened(const BattleLevel& level) const {
    // A chest has no state of its own: it counts as opened once its item is collected, by whatever
    // route. The check comes first because the item is dereferenced after it.
    return Check(bool(level.chestItem), "GameSave: Level {0} has no chest item", level.Name()) &&
           IsItemCollected(*level.chestItem);
}

void GameSave::OpenChest(const BattleLevel& level, bool open) {
    // With open set to false, this takes the item away from the player again.
    if (Check(bool(level.chestItem), "GameSave: Level {0} has no chest item", level.Name()))
        CollectItem(level.chestItem->identifier, open);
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
    // The output is overwritten even if the variable is missing, so a default that the caller put
    // there doesn't survive.
    text = stored ? *stored : "";
    return stored;
}

bool GameSave::TryGetAdventureVariable(const std::string& id, int& number) const {
    // False means either that the variable is missing or that its text isn't a number; the number
    // is 0 in both cases.
    return Read(GetAdventureVariable(id), number);
}

bool GameSave::TryGetAdventureVariable(const std::string& id, float& number) const {
    return Read(GetAdventureVariable(id), number);
}

int GameSave::GetAdventureVariableInt(const std::string& id) const {
    int number = 0;
    // The result can be ignored, because a failed read sets 0. Callers that must tell a stored 0
    // from a missing variable need TryGetAdventureVariable.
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
    // Ignores case: setting the bit 0x20 turns 'T' (0x54) into 't' (0x74) and leaves small letters
    // as they are. "True" and "TRUE" match, but "1" doesn't, and neither does a text of another
    // length.
    return text && std::ranges::equal(*text, yes, [](char one, char other) { return (one | 0x20) == other; });
}

int GameSave::GetProgressiveAchievementCount(const std::string& id) const {
    const int* count = progressiveAchievementCounters.Find(id);
    return count ? *count : 0;
}

void GameSave::SetProgressiveAchievementCount(const std::string& id, int value) {
    Check(!id.empty(), "GameSave: An achievement needs a name");
    // Replaces the count instead of adding to it. Negative values are raised to 0 only by
    // AfterRead.
    progressiveAchievementCounters[id] = value;
    hasUnsavedChanges = true;
}

}  // namespace quib
