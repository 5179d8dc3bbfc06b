#pragma once

#include <glm/vec2.hpp>
#include <string>

#include "game/flow/AdventureMode.h"

namespace quib {

/// A place in a room where the player can appear, and what happens then.
class ISpawnPoint {
public:
    /// The name by which loads ask for it.
    virtual const std::string& Identifier() const = 0;
    virtual glm::vec2 Position() const = 0;
    /// A saved game doesn't go on here.
    virtual bool NoContinuePoint() const { return false; }
    /// Begins what happens; the player can't do anything before it is over. None if nothing does.
    virtual RoutineHandle OnSpawned(SpawnArgumentPtr argument) = 0;

protected:
    ~ISpawnPoint() = default;
};

}  // namespace quib
