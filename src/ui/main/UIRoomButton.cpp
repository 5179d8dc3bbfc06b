/*
 * Decides on enabling whether the player may leave, and loads the room on a click. Subclasses
 * supply the room, the rule for leaving another room and the spawn point there. OnClick trusts the
 * interactable state set by OnEnabled and doesn't ask CanGo again.
 */
#include "ui/main/UIRoomButton.h"

#include "game/flow/AdventureMode.h"
#include "game/flow/GameManager.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

void UIRoomButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    const bool canGo = CanGo();
    if (button) button->SetInteractable(canGo);
    const GameManager* game = GameManager::Instance();
    if (excuse) excuse->SetActive(!canGo && game && game->CurrentState() == GameState::Battle);
}

bool UIRoomButton::CanGo() const {
    const GameManager* game = GameManager::Instance();
    if (!game || !Room()) return false;
    // In a room the subclass decides. Elsewhere it takes a battle that permits the return to the
    // spaceship, whichever room the button leads to.
    if (const auto* adventure = dynamic_cast<AdventureMode*>(game->CurrentManager()))
        return CanGoFrom(adventure->CurrentRoom());
    return game->CurrentState() == GameState::Battle && game->CanReturnToSpaceship();
}

std::string UIRoomButton::SpawnPoint() const {
    switch (GameManager::Current().CurrentState()) {
        case GameState::Battle: return spawnPointFromBattle;
        case GameState::Adventure: return SpawnPointFromRoom();
        default: return "";
    }
}

void UIRoomButton::OnClick() {
    GameManager* game = GameManager::Instance();
    RoomAsset* room = Room();
    if (!game || !button || !button->IsInteractable() || !room) return;
    game->LoadRoom(*room, SpawnPoint(), nullptr, game->GetLoadingPreset(loadingPreset));
}

}  // namespace quib
