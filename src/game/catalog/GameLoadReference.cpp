/*
 * Builds load targets for rooms and levels, tells whether a target is complete, and converts it to
 * the form kept in saved games. The load type decides which of the other fields count.
 */
#include "game/catalog/GameLoadReference.h"

#include <stdexcept>

#include "engine/fields/Enums.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/GameSaveReference.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

GameLoadReference GameLoadReference::FromRoom(RoomAsset& room, std::string spawnPoint) {
    GameLoadReference reference;
    reference.load = LoadType::Room;
    reference.room = &room;
    reference.spawnPoint = std::move(spawnPoint);
    return reference;
}

GameLoadReference GameLoadReference::FromLevel(BattleLevel& level) {
    GameLoadReference reference;
    reference.load = LoadType::Level;
    reference.level = &level;
    return reference;
}

bool GameLoadReference::IsSet() const {
    switch (load) {
        case LoadType::None: return false;
        case LoadType::Room: return bool(room);
        case LoadType::Level: return bool(level);
        // Start and Credits need no further target, so the type alone is enough.
        default: return true;
    }
}

GameSaveReference GameLoadReference::ToSaveReference() const {
    // The target is dereferenced, so it must not be null; IsSet tells. The preset is not carried
    // over into the save reference.
    if (load == LoadType::Room) return GameSaveReference::FromRoom(*room, spawnPoint);
    if (load == LoadType::Level) return GameSaveReference::FromLevel(*level);
    throw std::logic_error("Only Level and Room load references can be converted save references (got " +
                           std::string(NameOf(load)) + ")");
}

}  // namespace quib
