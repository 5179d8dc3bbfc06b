/*
 * Allows the way to the house just from the room that the settings name as the spaceship; without
 * settings or room, the answer is no.
 */
#include "ui/main/UIHouseButton.h"

#include "engine/data/Describe.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

REGISTER_COMPONENT(UIHouseButton)

bool UIHouseButton::CanGoFrom(const RoomAsset* room) const {
    const GameSettings* settings = Catalog::Current().Settings();
    return settings && room && settings->spaceShip == room;
}

}  // namespace quib
