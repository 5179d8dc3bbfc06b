#pragma once

#include "game/catalog/DialogueReference.h"
#include "game/catalog/GameFlags.h"
#include "game/catalog/SceneReference.h"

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

private:
    BOOST_DESCRIBE_CLASS(RoomAsset, (SceneReferenceContainer),
                         (includeInModes, identifier, roomScene, dialogues), (), ())
};

}  // namespace quib
