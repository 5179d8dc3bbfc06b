/*
 * Registers the room asset, checks its mode and tracks its loaded object.
 */
#include "game/catalog/RoomAsset.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/catalog/Catalog.h"

namespace quib {

REGISTER_ASSET(RoomAsset)

void RoomAsset::SetRoomInstance(Object* value) {
    // Setting the same object again raises no event.
    if (roomInstance == value) return;
    roomInstance = value;
    OnRoomInstanceChanged(value);
}

bool RoomAsset::IsLocked() const {
    return !Catalog::Includes(includeInModes);
}

}  // namespace quib
