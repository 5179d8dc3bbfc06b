#pragma once

#include <string_view>
#include <vector>

#include "core/data/StoredDictionary.h"
#include "game/catalog/SceneReference.h"
#include "game/catalog/StoreLink.h"

namespace quib {

class BattleChapter;
class DialogueProject;
class RoomAsset;

/// All that there is to play, and the scenes that the game itself needs.
class GameSettings : public SceneReferenceContainer {
public:
    std::vector<Ref<BattleChapter>> chapters;  // in the order of the game; a new one starts with the first
    std::vector<Ref<RoomAsset>> rooms;         // the first one stands in where none is named
    Ref<RoomAsset> spaceShip;
    SceneReference global;  // stays as long as the game runs
    SceneReference globalAdventure;
    SceneReference globalBattle;
    SceneReference dialogPreview;
    SceneReference credits;
    SceneReference startScene;  // the title
    SceneReference splashScene;
    /// The keys are the identifiers that the saved game uses for them.
    StoredDictionary<std::string, Ref<DialogueProject>> dialogueProjectIDs;
    StoreLink mainVersion;
    StoreLink demoVersion;

    /// None if there is no such one.
    BattleChapter* FindChapter(std::string_view identifier) const;
    RoomAsset* FindRoomAsset(std::string_view identifier) const;

private:
    BOOST_DESCRIBE_CLASS(GameSettings, (SceneReferenceContainer),
                         (chapters, rooms, spaceShip, global, globalAdventure, globalBattle, dialogPreview,
                          credits, startScene, splashScene, dialogueProjectIDs, mainVersion, demoVersion),
                         (), ())
};

}  // namespace quib
