/*
 * Offers the way to the spaceship from rooms other than the ship itself.
 */
#pragma once

#include "ui/main/UIRoomButton.h"

namespace quib {

/// Takes the player to the spaceship.
class UISpaceShipButton : public UIRoomButton {
protected:
    RoomAsset* Room() const override;
    // CanGo has already ruled out a missing destination, so a null room counts as being elsewhere.
    bool CanGoFrom(const RoomAsset* room) const override { return room != Room(); }
    const std::string& SpawnPointFromRoom() const override { return spawnPointFromHouse; }

private:
    std::string spawnPointFromHouse;

    BOOST_DESCRIBE_CLASS(UISpaceShipButton, (UIRoomButton), (), (), (spawnPointFromHouse))
};

}  // namespace quib
