/*
 * Translates between places in the running game and the identifiers stored in saved games. Saving
 * copies identifiers out of the assets; loading looks them up again through the catalog's
 * settings, so it needs an opened catalog.
 */
#include "game/catalog/GameSaveReference.h"

#include "engine/log/Log.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameLoadReference.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

GameSaveReference GameSaveReference::FromLevel(const BattleLevel& level) {
    GameSaveReference reference;
    // Without a chapter there is no identifier to save, so the result is empty and its IsSet is
    // false.
    if (!Check(bool(level.chapter), "GameSaveReference: {0} belongs to no chapter", level.Name()))
        return reference;
    reference.chapterId = level.chapter->identifier;
    // This must be the index that FindLevel of the same chapter understands, as ToLoadReference
    // passes it there.
    reference.levelIndex = level.levelIndex;
    return reference;
}

GameSaveReference GameSaveReference::FromRoom(const RoomAsset& room, std::string spawnPoint) {
    GameSaveReference reference;
    reference.roomId = room.identifier;
    reference.spawnPoint = std::move(spawnPoint);
    return reference;
}

GameLoadReference GameSaveReference::ToLoadReference() const {
    const GameSettings* settings = Catalog::Current().Settings();
    // A chapter takes precedence: if both identifiers are filled, the room is ignored, even when
    // the chapter can't be found.
    if (!chapterId.empty()) {
        BattleChapter* chapter = settings ? settings->FindChapter(chapterId) : nullptr;
        // -1 is saved when the player quits between the end of a chapter and the house.
        BattleLevel* level = !chapter           ? nullptr
                             : levelIndex == -1 ? chapter->FirstLevel()
                                                : chapter->FindLevel(levelIndex);
        if (level) return GameLoadReference::FromLevel(*level);
        if (chapter)
            LogError("GameSaveReference: Level index {0} out of range for chapter '{1}'", levelIndex,
                     chapterId);
        else
            LogError("GameSaveReference: Could not find chapter with id '{0}'", chapterId);
    } else if (!roomId.empty()) {
        RoomAsset* room = settings ? settings->FindRoomAsset(roomId) : nullptr;
        if (room) return GameLoadReference::FromRoom(*room, spawnPoint);
        LogError("GameSaveReference: Could not find room asset with id '{0}'", roomId);
    }
    // Reached without a log entry if both identifiers are empty. The result has load type None, so
    // its IsSet is false.
    return {};
}

}  // namespace quib
