/*
 * Links a chapter with its levels and finds levels in it. OnLoaded gives each level its chapter
 * and index, which the search by index relies on. The questions about the next and last level
 * share FirstLevelFrom, which skips missing and locked levels.
 */
#include "game/catalog/BattleChapter.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Material.h"
#include "engine/log/Log.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/RoomAsset.h"
#include "presentation/audio/MusicItem.h"

namespace quib {

REGISTER_ASSET(BattleChapter)

/// If several chapters list a level, it belongs to the first to load.
void BattleChapter::OnLoaded() {
    for (size_t i = 0; i < levels.size(); ++i) {
        BattleLevel* level = levels[i].Get();
        if (!level) {
            LogWarning("Missing level reference on chapter {0} at index {1}", Name(), i);
        } else if (level->chapter && level->chapter != this) {
            LogError("Level {0} cannot belong to both {1} and {2}", level->Name(), Name(),
                     level->chapter->Name());
        } else {
            // The index is the position in the list, gaps included: if entry 1 is missing, the
            // level after it still gets 2.
            level->chapter = this;
            level->levelIndex = int(i);
        }
    }
}

bool BattleChapter::IsLocked() const {
    return !Catalog::Includes(includeInModes);
}

BattleLevel* BattleChapter::FindLevel(std::string_view levelIdentifier) const {
    // Otherwise an empty identifier would match a level that has none.
    if (levelIdentifier.empty()) return nullptr;
    for (const Ref<BattleLevel>& level : levels)
        if (level && level->identifier == levelIdentifier) return level.Get();
    return nullptr;
}

BattleLevel* BattleChapter::FindLevel(int levelIndex) const {
    for (const Ref<BattleLevel>& level : levels)
        if (level && level->levelIndex == levelIndex) return level.Get();
    return nullptr;
}

BattleLevel* BattleChapter::FirstLevel() const {
    return FirstLevelFrom(0);
}

BattleLevel* BattleChapter::FirstLevelFrom(size_t position) const {
    for (size_t i = position; i < levels.size(); ++i)
        if (levels[i] && !levels[i]->IsLocked()) return levels[i].Get();
    return nullptr;
}

/// Logs an error and returns -1 if the level isn't part of this chapter.
int BattleChapter::PositionOf(const BattleLevel& level) const {
    for (size_t i = 0; i < levels.size(); ++i)
        if (levels[i] == &level) return int(i);
    LogError("BattleChapter: Level '{0}' is not part of this chapter", level.Name());
    return -1;
}

BattleLevel* BattleChapter::GetNextLevel(const BattleLevel& level) const {
    // Comes before PositionOf, which would log an error for a level from elsewhere.
    if (nonSequentialLevels) return nullptr;
    int position = PositionOf(level);
    // In a list of A, B and C with B locked, A is at position 0, the search starts at 1, skips B
    // and returns C.
    return position < 0 ? nullptr : FirstLevelFrom(size_t(position) + 1);
}

bool BattleChapter::IsLastLevel(const BattleLevel& level) const {
    if (nonSequentialLevels) return false;
    int position = PositionOf(level);
    // A level that isn't in the chapter has position -1 and doesn't count as the last. One
    // followed only by locked or missing levels does.
    return position >= 0 && !FirstLevelFrom(size_t(position) + 1);
}

}  // namespace quib
