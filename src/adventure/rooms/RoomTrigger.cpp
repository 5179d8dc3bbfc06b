/*
 * Shows the room behind a doorway while the player stands in it, and decides which room is
 * current. On entry, a room that is already loaded is marked visible, and one that isn't gets
 * loaded. On leaving, the mark is removed, and the list of occupied triggers, shared through the
 * World, tells whether another doorway now determines the current room.
 */
#include "adventure/rooms/RoomTrigger.h"

#include <algorithm>

#include "adventure/camera/AdventureCameraMovement.h"
#include "adventure/house/House.h"
#include "adventure/rooms/Room.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(RoomTrigger)

namespace {

/// The triggers the player is standing in.
struct ActiveTriggers : WorldPart {
    std::vector<Ref<RoomTrigger>> all;
};

std::vector<Ref<RoomTrigger>>& Active() {
    return World::Current().Part<ActiveTriggers>().all;
}

}  // namespace

void RoomTrigger::OnEnabled() {
    if (!roomTo) {
        LogWarning("RoomTrigger: Room asset to load not set on {0}", Owner().Name());
        return SetEnabled(false);
    }
    ownRoom = Owner().GetInParents<Room>();
}

void RoomTrigger::OnDisabled() {
    std::erase(Active(), Ref(this));
}

Room* RoomTrigger::RoomBehind() const {
    // Relies on `roomTo` being set: OnEnabled disables a trigger without it.
    const Object* room = roomTo->RoomInstance();
    return room ? room->Get<Room>() : nullptr;
}

void RoomTrigger::OnOverlapBegun(Collider& other) {
    if (!House::WalkerWith(other)) return;
    // Listed once even if a second character enters, since OnOverlapEnded goes by the size of the
    // list.
    if (std::ranges::find(Active(), Ref(this)) == Active().end()) Active().push_back(this);
    Room* behind = RoomBehind();
    if (!behind) return LoadRoomBehind();
    // It is set already if another character has just taken over in this doorway.
    if (!std::exchange(shownRoom, behind)) behind->MarkVisible(false);
    if (frontTrigger && ownRoom) House::Main()->SetCurrentRoomAsset(ownRoom->Asset());
}

void RoomTrigger::LoadRoomBehind() {
    House& house = *House::Main();
    AdventureCameraMovement* camera = AdventureCameraMovement::Main();
    if (camera && zoomAnimation != 0) camera->ZoomTo(camera->Zoom() + zoomAnimation);
    // Keeps the old room visible while the player leaves it.
    const Ref<Room> left = house.CurrentRoomInstance();
    if (left) left->MarkVisible(false);
    // If the load is refused, the mark made above is taken back here, as `shownRoom` doesn't
    // record it.
    if (!house.LoadRoom(*roomTo, spawnPoint, nullptr, loadingPreset) && left) left->ClearVisible(false);
}

void RoomTrigger::OnOverlapEnded(Collider& other) {
    if (!House::WalkerWith(other)) return;
    std::erase(Active(), Ref(this));
    if (const Ref<Room> behind = std::exchange(shownRoom, nullptr)) behind->ClearVisible(false);
    const GameManager* game = GameManager::Instance();
    // Where two triggers overlap, leaving one makes the other's room current. With none or several
    // left, or during a load, the current room stays.
    if (Active().size() != 1 || (game && game->IsLoading())) return;
    const RoomTrigger& last = *Active().front();
    if (last.ownRoom) House::Main()->SetCurrentRoomAsset(last.ownRoom->Asset());
}

}  // namespace quib
