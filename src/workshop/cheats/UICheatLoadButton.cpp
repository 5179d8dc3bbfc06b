#include "workshop/cheats/UICheatLoadButton.h"

#include "engine/data/Describe.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(UICheatLoadButton)

void UICheatLoadButton::OnClick() {
    if (GameManager* game = GameManager::Instance()) game->Load(load);
}

}  // namespace quib
