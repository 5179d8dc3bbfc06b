#include "game/flow/FlowParts.h"

#include "engine/data/Describe.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameInput.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_COMPONENT(SlowScreen)
REGISTER_COMPONENT(PlainBattle)
REGISTER_COMPONENT(PlainAdventure)

RoutineHandle PlainAdventure::LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr,
                                       const LoadSettings* settings) {
    FlowLog::Add("room " + room.identifier + " at " + spawnPoint);
    currentRoom = &room;
    return GameManager::Instance()->LoadLevelCoroutine({{room.roomScene, true}}, settings);
}

}  // namespace quib
