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
    std::string identifier;  // in the saved game
    SceneReference roomScene;
    Ref<DialogueProject> dialogues;

    /// It doesn't exist in the mode in which the game runs.
    bool IsLocked() const;

    /// The room itself, while the player is in it.
    Object* RoomInstance() const { return roomInstance.Get(); }
    void SetRoomInstance(Object* value);
    Multicast<Object*> OnRoomInstanceChanged;  // the new one, or none

private:
    Ref<Object> roomInstance;

    BOOST_DESCRIBE_CLASS(RoomAsset, (SceneReferenceContainer),
                         (includeInModes, identifier, roomScene, dialogues), (), ())
};

}  // namespace quib
