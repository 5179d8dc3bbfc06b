/*
 * Sends the configured room to the GameManager on a click.
 */
#include "spare/menus/UILoadRoom.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(UILoadRoom)

void UILoadRoom::OnPointerClick(const PointerEvent&) {
    GameManager* game = GameManager::Instance();
    // Check runs only when there is a GameManager, and its result guards the dereference of the
    // room.
    if (game && Check(bool(room), "{0}: there is no room to load", Owner().Path())) game->LoadRoom(*room);
}

}  // namespace quib
