#pragma once

#include <string>

#include "engine/objects/Object.h"
#include "game/catalog/LoadSettings.h"
#include "ui/buttons/UIButtonBase.h"

namespace quib {

class RoomAsset;

/// Base of the buttons that take the player to the house or the spaceship. Whether they can be used is
/// decided when the menu opens.
class UIRoomButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override;

    virtual RoomAsset* Room() const = 0;
    /// Whether the player can go there from this room.
    virtual bool CanGoFrom(const RoomAsset* room) const = 0;
    virtual const std::string& SpawnPointFromRoom() const = 0;

private:
    bool CanGo() const;
    std::string SpawnPoint() const;

    LoadingPreset loadingPreset = LoadingPreset::SpaceShip;
    std::string spawnPointFromBattle;
    Ref<Object> excuse;  // explains why this battle can't be left

    BOOST_DESCRIBE_CLASS(UIRoomButton, (UIButtonBase), (), (), (loadingPreset, spawnPointFromBattle, excuse))
};

}  // namespace quib
