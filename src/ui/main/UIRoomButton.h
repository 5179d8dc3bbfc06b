#pragma once

#include <string>

#include "engine/objects/Object.h"
#include "game/catalog/LoadSettings.h"
#include "ui/buttons/UIButtonBase.h"

namespace quib {

class RoomAsset;

/// Takes the player home: the common part of the buttons for the house and for the space ship. What can be
/// reached is decided when the menu opens.
class UIRoomButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override;

    virtual RoomAsset* Room() const = 0;
    /// Whether it can take the player there from this room.
    virtual bool CanGoFrom(const RoomAsset* room) const = 0;
    virtual const std::string& SpawnPointFromRoom() const = 0;

private:
    bool CanGo() const;
    std::string SpawnPoint() const;

    LoadingPreset loadingPreset = LoadingPreset::SpaceShip;
    std::string spawnPointFromBattle;
    Ref<Object> excuse;  // says why this battle can't be left

    BOOST_DESCRIBE_CLASS(UIRoomButton, (UIButtonBase), (), (), (loadingPreset, spawnPointFromBattle, excuse))
};

}  // namespace quib
