#include "app/modes/PracticeHouse.h"

#include "engine/data/Describe.h"
#include "engine/ui/AuthoredCall.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(PracticeHouse)
REGISTER_CALL(PracticeHouse, Fight)
REGISTER_CALL(PracticeHouse, Leave)

RoutineHandle PracticeHouse::LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr,
                                      const LoadSettings* settings) {
    currentRoom = &room;
    SaveKeeper::Current().Save()->SetLastAdventureLocation(GameSaveReference::FromRoom(room, spawnPoint));
    return GameManager::Current().LoadLevelCoroutine({{room.roomScene, true}}, settings);
}

void PracticeHouse::Fight() {
    GameManager& game = GameManager::Current();
    game.LoadBattle(*Catalog::Current().Settings()->chapters.front(),
                    game.GetLoadingPreset(LoadingPreset::Battle), true);
}

void PracticeHouse::Leave() {
    GameManager::Current().LoadStartScene();
}

}  // namespace quib
