/*
 * Brings up the rest of the game when a room's scene runs without a GameManager, then loads the
 * same room again through the manager. If there is a manager already, it does nothing.
 */
#include "adventure/rooms/StandaloneRoom.h"

#include "adventure/rooms/Room.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/GameManager.h"
#include "game/flow/GameStarter.h"

namespace quib {

REGISTER_COMPONENT(StandaloneRoom)

void StandaloneRoom::OnFirstFrame() {
    if (!GameManager::Instance()) Start(LoadRestOfGame());
}

Routine StandaloneRoom::LoadRestOfGame() {
    const auto* settings = Assets::Get<GameSettings>("game/settings.json");
    const Room* room = Get<Room>();
    if (!settings || !room || !room->Asset()) co_return;
    co_await settings->global.LoadAsync();
    co_await Until([] { return GameStarter::State() == GameStarter::StartState::Ready; });
    // Has to precede GameManager::Current below, since there was no manager when this routine was
    // started.
    GameStarter::StartGame();
    const LoadSettings atOnce;
    GameManager::Current().LoadRoom(*room->Asset(), "start", nullptr, &atOnce);  // unloads this scene
}

}  // namespace quib
