#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/physics/OverlapHandler.h"
#include "game/catalog/LoadSettings.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

class Room;

/// A passage into another room, on a trigger. Stepping into it shows that room, and leaving it on the other
/// side leads there. A room that isn't there yet is loaded.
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
    std::string spawnPoint;     // if it must be loaded
    float zoomAnimation = 0;    // how far the camera goes away then
    bool frontTrigger = false;  // stepping here leads into this room, if the other one is there, too
    LoadingPreset loadingPreset = LoadingPreset::Default;

    Ref<Room> ownRoom;
    Ref<Room> shownRoom;  // because the player is here

    BOOST_DESCRIBE_CLASS(RoomTrigger, (Component), (), (),
                         (roomTo, spawnPoint, zoomAnimation, frontTrigger, loadingPreset))
};

}  // namespace quib
