/*
 * Registers the fake parts by class, as scene files name them, and loads a room through the real
 * game manager.
 */
#include "game/flow/FlowParts.h"

#include "engine/data/Describe.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameInput.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_COMPONENT(SlowLoadingScreen)
REGISTER_COMPONENT(FakeBattleMode)
REGISTER_COMPONENT(FakeAdventureMode)

RoutineHandle FakeAdventureMode::LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr,
                                          const LoadSettings* settings) {
    FlowLog::Add("room " + room.identifier + " at " + spawnPoint);
    // Set before the load starts, so CurrentRoom() already names the new room while its scene
    // loads.
    currentRoom = &room;
    return GameManager::Instance()->LoadLevelCoroutine({{room.roomScene, true}}, settings);
}

}  // namespace quib
