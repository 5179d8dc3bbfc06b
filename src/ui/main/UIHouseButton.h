#pragma once

#include "ui/main/UIRoomButton.h"

namespace quib {

/// Takes the player from the spaceship to the house.
class UIHouseButton : public UIRoomButton {
protected:
    RoomAsset* Room() const override { return roomToLoad.Get(); }
    bool CanGoFrom(const RoomAsset* room) const override;
    const std::string& SpawnPointFromRoom() const override { return spawnPointFromSpaceShip; }

private:
    Ref<RoomAsset> roomToLoad;
    std::string spawnPointFromSpaceShip;

    BOOST_DESCRIBE_CLASS(UIHouseButton, (UIRoomButton), (), (), (roomToLoad, spawnPointFromSpaceShip))
};

}  // namespace quib
