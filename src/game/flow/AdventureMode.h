#pragma once

#include <memory>
#include <string>

#include "game/flow/IStateManager.h"

namespace quib {

class RoomAsset;
struct LoadSettings;

/// What the code that loads a room tells the point where the player appears. Only these two know what it is.
class SpawnArgument {
public:
    virtual ~SpawnArgument() = default;
};
using SpawnArgumentPtr = std::shared_ptr<const SpawnArgument>;

/// The adventure, as the rest of the game asks for it.
class AdventureMode : public IStateManager {
public:
    GameState AssociatedState() const final { return GameState::Adventure; }

    /// Loads the room with GameManager::LoadLevelCoroutine and lets the player appear in it. Without settings
    /// the usual ones count. None if it is refused.
    virtual RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr argument,
                                   const LoadSettings* settings) = 0;

    /// In which the player is, or none yet.
    virtual const RoomAsset* CurrentRoom() const = 0;
};

}  // namespace quib
