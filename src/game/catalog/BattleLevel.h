#pragma once

#include <vector>

#include "game/catalog/DialogueReference.h"
#include "game/catalog/GameFlags.h"
#include "game/catalog/LoadSettings.h"
#include "game/catalog/MusicType.h"
#include "game/catalog/SceneReference.h"

namespace engine {
class Object;
class Sprite;
}  // namespace engine

namespace quib {

class BattleChapter;
class UnlockableItem;

/// A comic, given by its template.
struct ComicRef {
    std::string name;
    Ref<Object> comic;
};
BOOST_DESCRIBE_STRUCT(ComicRef, (), (name, comic))

/// A battle level: its scenes, and the dialogues and comics around it.
class BattleLevel : public SceneReferenceContainer {
public:
    GameMode includeInModes = GameMode::All;
    std::string identifier;              // used in saved games, together with the chapter's
    SceneReference blueprint;            // contains the grid
    std::vector<SceneReference> scenes;  // loaded in addition
    Ref<Sprite> levelImage;              // shown on its button
    LoadingPreset loadingPreset = LoadingPreset::BattlePlain;  // used when it follows another level
    Ref<UnlockableItem> chestItem;
    std::vector<std::string> objectives;  // the side quests; empty entries are ignored
    DialogueReference startDialogue;
    DialogueReference help;         // explains the level's trick, if it has one
    DialogueReference endDialogue;  // played after the victory
    ComicRef comicAfterEndDialogue;
    LoadingPreset loadingPresetAfterComic = LoadingPreset::ComicToBattle;

    MusicType musicType = MusicType::None;  // at the start of the level
    bool fadeOutPreviousMusic = false;

    // Both are set by the chapter that lists the level.
    Ref<BattleChapter> chapter;
    int levelIndex = 0;

    /// Whether the level is missing from the current game mode.
    bool IsLocked() const;

private:
    BOOST_DESCRIBE_CLASS(BattleLevel, (SceneReferenceContainer),
                         (includeInModes, identifier, blueprint, scenes, levelImage, loadingPreset, chestItem,
                          objectives, startDialogue, help, endDialogue, comicAfterEndDialogue,
                          loadingPresetAfterComic, musicType, fadeOutPreviousMusic),
                         (), ())
};

}  // namespace quib
