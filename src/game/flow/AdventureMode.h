#pragma once

#include <memory>
#include <string>

#include "game/flow/IStateManager.h"

namespace quib {

class RoomAsset;
struct LoadSettings;

/// Data passed from the code that loads a room to the spawn point. Nothing in between looks at it.
class SpawnArgument {
public:
    virtual ~SpawnArgument() = default;
};
using SpawnArgumentPtr = std::shared_ptr<const SpawnArgument>;

/// The house mode, as the rest of the game sees it.
class AdventureMode : public IStateManager {
public:
    GameState AssociatedState() const final { return GameState::Adventure; }

    /// Loads the room with GameManager::LoadLevelCoroutine and places the player in it. Null settings use the
    /// defaults. Returns null if refused.
    virtual RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr argument,
                                   const LoadSettings* settings) = 0;

    /// Null before the first room.
    virtual const RoomAsset* CurrentRoom() const = 0;
};

}  // namespace quib
