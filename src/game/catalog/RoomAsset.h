#pragma once

#include "engine/events/Multicast.h"
#include "game/catalog/DialogueReference.h"
#include "game/catalog/GameFlags.h"
#include "game/catalog/SceneReference.h"

namespace engine {
class Object;
}

namespace quib {

/// A room of the adventure.
class RoomAsset : public SceneReferenceContainer {
public:
    GameMode includeInModes = GameMode::All;
    std::string identifier;  // used in saved games
    SceneReference roomScene;
    Ref<DialogueProject> dialogues;

    /// Whether the room is missing from the current game mode.
    bool IsLocked() const;

    /// The object of the room, while it is loaded.
    Object* RoomInstance() const { return roomInstance.Get(); }
    void SetRoomInstance(Object* value);
    Multicast<Object*> OnRoomInstanceChanged;  // the new one, or null

private:
    Ref<Object> roomInstance;

    BOOST_DESCRIBE_CLASS(RoomAsset, (SceneReferenceContainer),
                         (includeInModes, identifier, roomScene, dialogues), (), ())
};

}  // namespace quib
