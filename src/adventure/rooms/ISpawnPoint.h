#pragma once

#include <glm/vec2.hpp>
#include <string>

#include "game/flow/AdventureMode.h"

namespace quib {

/// A place in a room where the player can arrive, and what happens on arrival.
class ISpawnPoint {
public:
    /// The name used to load the room at this point.
    virtual const std::string& Identifier() const = 0;
    virtual glm::vec2 Position() const = 0;
    /// Whether saved games should not continue from here.
    virtual bool NoContinuePoint() const { return false; }
    /// Runs what happens on arrival, during which input is locked. Null if nothing does.
    virtual RoutineHandle OnSpawned(SpawnArgumentPtr argument) = 0;

protected:
    ~ISpawnPoint() = default;
};

}  // namespace quib
