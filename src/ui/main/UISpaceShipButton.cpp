/*
 * Takes the destination from the game settings, so the button needs no room of its own; without
 * settings there is none, and CanGo refuses.
 */
#include "ui/main/UISpaceShipButton.h"

#include "engine/data/Describe.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

REGISTER_COMPONENT(UISpaceShipButton)

RoomAsset* UISpaceShipButton::Room() const {
    const GameSettings* settings = Catalog::Current().Settings();
    return settings ? settings->spaceShip.Get() : nullptr;
}

}  // namespace quib
