#pragma once

#include "engine/frame/World.h"
#include "game/catalog/GameFlags.h"

namespace quib {

/// The platform the game is running on.
class RunningPlatform : public WorldPart {
public:
    static RunningPlatform& Current() { return World::Current().Part<RunningPlatform>(); }

    /// Always a single flag.
    GamePlatform Get() const { return platform; }
    void Set(GamePlatform value);

    Multicast<GamePlatform> OnChanged;

private:
    static GamePlatform Determine();

    GamePlatform platform = Determine();
};

}  // namespace quib
