/*
 * Takes the player back to the point stored in the saved game. Whether the button can be used is
 * decided when it is enabled and again when a save has been loaded, since the answer may change
 * with the save. A click chooses between the fallback, a direct load and the level selection.
 */
#include "ui/main/UIContinueButton.h"

#include "engine/data/Describe.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"
#include "ui/buttons/QuibButton.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(UIContinueButton)

void UIContinueButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    WhileEnabled(SaveKeeper::Current().OnLoaded, &UIContinueButton::SaveLoaded);
    UpdateInteractable();
}

void UIContinueButton::UpdateInteractable() {
    if (button) button->SetInteractable(SaveKeeper::Current().CanContinue());
}

void UIContinueButton::OnClick() {
    GameManager* game = GameManager::Instance();
    const GameSave* save = SaveKeeper::Current().Save();
    if (!game || !save) return;
    GameLoadReference place = save->ContinuePoint().ToLoadReference();
    if (!place.IsSet()) {
        game->Load(fallbackLoad);
    } else if (place.load != GameLoadReference::LoadType::Level) {
        game->Load(place, game->GetLoadingPreset(LoadingPreset::EndChapter));  // as on the way home
    } else if (save->IsChapterCompleted(std::string(GameSave::Tutorial))) {
        // A saved level isn't loaded directly: the player picks it again, in the ship's room once
        // the tutorial chapter is completed, in a menu before that.
        if (RoomAsset* ship = Catalog::Current().Settings()->spaceShip.Get())
            game->LoadRoom(*ship, "LevelSelection");
    } else if (MenuManager* menus = MenuManager::Instance()) {
        menus->Open(MenuId::LevelSelection);
    }
}

}  // namespace quib
