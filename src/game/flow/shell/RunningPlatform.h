#pragma once

#include <string_view>

#include "engine/frame/World.h"
#include "game/catalog/GameFlags.h"

namespace quib {

/// The platform the game is running on.
class RunningPlatform : public WorldPart {
public:
    RunningPlatform();

    static RunningPlatform& Current() { return World::Current().Part<RunningPlatform>(); }

    /// A single flag, or None on unknown systems.
    GamePlatform Get() const { return platform; }
    void Set(GamePlatform value);

    Multicast<GamePlatform> OnChanged;

    /// The platform of a system, such as "Linux". Logs a warning and returns None if the game doesn't know
    /// it.
    static GamePlatform Determine(std::string_view system);

private:
    GamePlatform platform;
};

}  // namespace quib
