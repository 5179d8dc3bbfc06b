/*
 * Looks up chapters and rooms by the identifiers that saved games use.
 */
#include "game/catalog/GameSettings.h"

#include "engine/data/Describe.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

REGISTER_ASSET(GameSettings)

BattleChapter* GameSettings::FindChapter(std::string_view identifier) const {
    // Empty entries are skipped, and the first match wins if an identifier occurs twice.
    for (const Ref<BattleChapter>& chapter : chapters)
        if (chapter && chapter->identifier == identifier) return chapter.Get();
    return nullptr;
}

RoomAsset* GameSettings::FindRoomAsset(std::string_view identifier) const {
    // The spaceship has its own field, so it is compared separately, and before a room with the
    // same identifier.
    if (spaceShip && spaceShip->identifier == identifier) return spaceShip.Get();
    for (const Ref<RoomAsset>& room : rooms)
        if (room && room->identifier == identifier) return room.Get();
    return nullptr;
}

}  // namespace quib
