#pragma once

#include <string_view>
#include <vector>

#include "engine/fields/StoredDictionary.h"
#include "game/catalog/SceneReference.h"
#include "game/catalog/StoreLink.h"

namespace quib {

class BattleChapter;
class DialogueProject;
class RoomAsset;

/// All content of the game, and the scenes the game itself needs.
class GameSettings : public SceneReferenceContainer {
public:
    std::vector<Ref<BattleChapter>> chapters;  // in playing order; a new game starts with the first
    std::vector<Ref<RoomAsset>> rooms;         // the first is the fallback
    Ref<RoomAsset> spaceShip;
    SceneReference global;  // stays loaded as long as the game runs
    SceneReference globalAdventure;
    SceneReference globalBattle;
    SceneReference dialogPreview;
    SceneReference credits;
    SceneReference startScene;  // the title
    SceneReference splashScene;
    /// Keyed by the identifiers used in saved games.
    StoredDictionary<std::string, Ref<DialogueProject>> dialogueProjectIDs;
    StoreLink mainVersion;
    StoreLink demoVersion;

    /// Null if there is none with that identifier.
    BattleChapter* FindChapter(std::string_view identifier) const;
    RoomAsset* FindRoomAsset(std::string_view identifier) const;

private:
    BOOST_DESCRIBE_CLASS(GameSettings, (SceneReferenceContainer),
                         (chapters, rooms, spaceShip, global, globalAdventure, globalBattle, dialogPreview,
                          credits, startScene, splashScene, dialogueProjectIDs, mainVersion, demoVersion),
                         (), ())
};

}  // namespace quib
