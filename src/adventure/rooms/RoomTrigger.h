#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/physics/OverlapHandler.h"
#include "game/catalog/LoadSettings.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

class Room;

/// A trigger that leads into another room. Entering it shows that room; leaving it on the far side makes that
/// room current. Loads the room if necessary.
class RoomTrigger : public Component, public OverlapHandler {
public:
    void OnOverlapBegun(Collider& other) override;
    void OnOverlapEnded(Collider& other) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Room* RoomBehind() const;
    void LoadRoomBehind();

    Ref<RoomAsset> roomTo;
    std::string spawnPoint;     // used if the room has to be loaded
    float zoomAnimation = 0;    // added to the camera's zoom in that case
    bool frontTrigger = false;  // entering it makes its own room current, if the other one is loaded
    LoadingPreset loadingPreset = LoadingPreset::Default;

    Ref<Room> ownRoom;
    Ref<Room> shownRoom;  // made visible while the player stands in the trigger

    BOOST_DESCRIBE_CLASS(RoomTrigger, (Component), (), (),
                         (roomTo, spawnPoint, zoomAnimation, frontTrigger, loadingPreset))
};

}  // namespace quib
