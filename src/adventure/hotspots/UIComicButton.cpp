/*
 * Offers a chapter's comic as a button on the map. Enabling it reads the save once to decide
 * whether it shows and can be pressed. A click then takes one of three ways: to the place the
 * chapter returns to, to the title screen for the tutorial, or into a room whose BattleTrigger
 * begins the chapter again.
 */
#include "adventure/hotspots/UIComicButton.h"

#include "adventure/hotspots/BattleTrigger.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"
#include "ui/levels/LevelSelectionManager.h"
#include "ui/title/StartSceneManager.h"

namespace quib {

REGISTER_COMPONENT(UIComicButton)

void UIComicButton::OnEnabled() {
    UILevelMapButton::OnEnabled();
    const bool isUnlocked = IsComicUnlocked();
    SetHidden(!isUnlocked);
    SetInteractable(isUnlocked);
    if (visual) visual->SetActive(isUnlocked);
    // Clicked uses the chapter untested, so it is connected only if there is one.
    if (chapter) WhileEnabled(OnClick, &UIComicButton::Clicked);
}

bool UIComicButton::IsComicUnlocked() const {
    const GameSave* save = SaveKeeper::Current().Save();
    if (!chapter || !save || LevelSelectionManager::LockToLevel() || !save->IsChapterUnlocked(*chapter))
        return false;
    // Being unlocked is enough for the comic before the chapter; the one after it also needs the
    // chapter completed.
    return comicType == ComicType::BeforeChapter || save->IsChapterCompleted(*chapter);
}

void UIComicButton::Clicked() {
    GameManager& game = GameManager::Current();
    if (comicType == ComicType::AfterChapter)
        game.Load(chapter->returnTo);
    else if (chapter->identifier == GameSave::Tutorial)
        game.Start(BeginGame());
    else
        BeginChapter();
}

void UIComicButton::BeginChapter() {
    RoomAsset* room = battleTriggerRoom ? battleTriggerRoom.Get() : chapter->returnTo.room.Get();
    if (!Check(room,
               "UIComicButton: Chapter's Return To is not set to a room, don't know where to return to"))
        return;
    auto arguments = std::make_shared<BattleTrigger::SpawnArgs>();
    // Otherwise a chapter with some levels won would go on at the next level without its comic.
    // The question is skipped by default.
    arguments->forceBeginChapter = true;
    GameManager::Current().LoadRoom(*room, "BattleTrigger", arguments);
}

/// The first chapter begins on the title screen.
Routine UIComicButton::BeginGame() {
    // The title's manager is searched for only after this, when its scene has been loaded.
    if (!co_await AwaitIfAny(GameManager::Current().LoadStartScene())) co_return;
    if (auto* title = World::Current().scenes.FindFirst<StartSceneManager>()) title->StartComic();
}

}  // namespace quib
