#pragma once

#include "engine/frame/World.h"
#include "game/catalog/GameFlags.h"

namespace quib {

class GameSettings;

/// What there is to play, and in which mode. The game manager opens it; without one, as in tests or when a
/// scene is tried out alone, the mode is Retail and there are no settings.
class Catalog : public WorldPart {
public:
    static Catalog& Current() { return World::Current().Part<Catalog>(); }

    GameSettings* Settings() const { return settings.Get(); }
    GameMode Mode() const { return mode; }
    void Open(GameSettings* newSettings, GameMode newMode);

    /// Whether something that exists in these modes exists in the game that runs.
    static bool Includes(GameMode modes) { return HasAny(modes, Current().mode); }

    /// The player has done all of it: each level, quest and chest. Told again when something is done after
    /// that.
    Multicast<> OnCompleted;

private:
    Ref<GameSettings> settings;
    GameMode mode = GameMode::Retail;
};

}  // namespace quib
