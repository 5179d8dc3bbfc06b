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

/// A comic: the template of its pages.
struct ComicRef {
    std::string name;
    Ref<Object> comic;
};
BOOST_DESCRIBE_STRUCT(ComicRef, (), (name, comic))

/// A level of battle: its scenes, and what is told around it.
class BattleLevel : public SceneReferenceContainer {
public:
    GameMode includeInModes = GameMode::All;
    std::string identifier;              // in the saved game, together with that of its chapter
    SceneReference blueprint;            // with the grid
    std::vector<SceneReference> scenes;  // loaded beside it
    Ref<Sprite> levelImage;              // on its button
    LoadingPreset loadingPreset = LoadingPreset::BattlePlain;  // when it follows another level
    Ref<UnlockableItem> chestItem;
    std::vector<std::string> objectives;  // the side quests; empty ones don't count
    DialogueReference startDialogue;
    DialogueReference help;         // its trick, if it has one
    DialogueReference endDialogue;  // once it is won
    ComicRef comicAfterEndDialogue;
    LoadingPreset loadingPresetAfterComic = LoadingPreset::ComicToBattle;

    MusicType musicType = MusicType::None;  // when it starts
    bool fadeOutPreviousMusic = false;

    // Set by the chapter that lists it.
    Ref<BattleChapter> chapter;
    int levelIndex = 0;

    /// It doesn't exist in the mode in which the game runs.
    bool IsLocked() const;

private:
    BOOST_DESCRIBE_CLASS(BattleLevel, (SceneReferenceContainer),
                         (includeInModes, identifier, blueprint, scenes, levelImage, loadingPreset, chestItem,
                          objectives, startDialogue, help, endDialogue, comicAfterEndDialogue,
                          loadingPresetAfterComic, musicType, fadeOutPreviousMusic),
                         (), ())
};

}  // namespace quib
