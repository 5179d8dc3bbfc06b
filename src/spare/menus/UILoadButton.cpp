/*
 * Passes the configured destination to the GameManager on a click, and does nothing if there is no
 * GameManager.
 */
#include "spare/menus/UILoadButton.h"

#include "engine/data/Describe.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(UILoadButton)

void UILoadButton::OnClick() {
    if (GameManager* game = GameManager::Instance()) game->Load(load);
}

}  // namespace quib
