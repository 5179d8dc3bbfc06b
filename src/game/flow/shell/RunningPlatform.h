#pragma once

#include "engine/frame/World.h"
#include "game/catalog/GameFlags.h"

namespace quib {

/// On what the game runs.
class RunningPlatform : public WorldPart {
public:
    static RunningPlatform& Current() { return World::Current().Part<RunningPlatform>(); }

    /// A single one.
    GamePlatform Get() const { return platform; }
    void Set(GamePlatform value);

    Multicast<GamePlatform> OnChanged;

private:
    static GamePlatform Determine();

    GamePlatform platform = Determine();
};

}  // namespace quib
