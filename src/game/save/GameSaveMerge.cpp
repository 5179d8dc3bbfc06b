/*
 * Builds one save out of two so that progress from either survives. Lists are united, level states
 * and achievement counters take the higher value, and the first save wins where continue points,
 * locations or variables contradict each other. The order of the arguments therefore matters, and
 * neither of them is changed.
 */
#include <unordered_set>

#include "game/save/GameSave.h"
#include "game/save/Identifiers.h"

namespace quib {
namespace {

/// Combines both lists in order, without duplicates.
Identifiers Unite(const Identifiers& first, const Identifiers& second) {
    Identifiers united;
    // The views point into the strings of the two arguments, which outlive this set. Views into
    // `united` could break when the vector grows.
    std::unordered_set<std::string_view> known;
    for (const Identifiers* list : {&first, &second})
        for (const std::string& id : *list)
            if (known.insert(id).second) united.push_back(id);
    return united;
}

/// Combines both maps. For keys in both, `choose(first, second)` decides.
template <class Map, class Choose>
Map Unite(const Map& first, const Map& second, Choose choose) {
    Map united = first;
    for (const auto& [key, value] : second) {
        auto* known = united.Find(key);
        if (known)
            *known = choose(*known, value);
        else
            united[key] = value;
    }
    return united;
}

// Returns one of its arguments, so the result lives no longer than they do. If neither is set, the
// second, unset one comes back.
const GameSaveReference& FirstSet(const GameSaveReference& first, const GameSaveReference& second) {
    return first.IsSet() ? first : second;
}

}  // namespace

GameSave GameSave::Merge(const GameSave& first, const GameSave& second) {
    auto takeFirst = [](const auto& one, const auto&) { return one; };
    // Counters aren't added up: 3 and 5 give 5. Merging the same save repeatedly thus doesn't
    // inflate them.
    auto takeHigher = [](const auto& one, const auto& other) { return std::max(one, other); };
    // Levels are nested maps, so a chapter in both saves is united level by level.
    auto uniteLevels = [&](const LevelStates& one, const LevelStates& other) {
        return Unite(one, other, takeHigher);
    };
    GameSave merged;
    merged.continuePoint = FirstSet(first.continuePoint, second.continuePoint);
    merged.lastAdventureLocation = FirstSet(first.lastAdventureLocation, second.lastAdventureLocation);
    merged.lastBattleLocation = FirstSet(first.lastBattleLocation, second.lastBattleLocation);
    merged.unlockedChapters = Unite(first.unlockedChapters, second.unlockedChapters);
    merged.completedChapters = Unite(first.completedChapters, second.completedChapters);
    merged.playedDialogs = Unite(first.playedDialogs, second.playedDialogs);
    merged.dialogVariables = Unite(first.dialogVariables, second.dialogVariables, takeFirst);
    merged.collectedItems = Unite(first.collectedItems, second.collectedItems);
    merged.adventureVariables = Unite(first.adventureVariables, second.adventureVariables, takeFirst);
    merged.levels = Unite(first.levels, second.levels, uniteLevels);
    merged.clearedObjectives = Unite(first.clearedObjectives, second.clearedObjectives);
    merged.progressiveAchievementCounters =
        Unite(first.progressiveAchievementCounters, second.progressiveAchievementCounters, takeHigher);
    // Set even if both saves were stored already. Callers that know better reset it afterwards.
    merged.hasUnsavedChanges = true;
    return merged;
}

}  // namespace quib
