#pragma once

#include "engine/frame/World.h"
#include "game/catalog/GameFlags.h"

namespace quib {

class GameSettings;

/// The settings and mode of the running game. Opened by the game manager. Without one, as in tests or scenes
/// started on their own, the mode is Retail and Settings() is null.
class Catalog : public WorldPart {
public:
    static Catalog& Current() { return World::Current().Part<Catalog>(); }

    GameSettings* Settings() const { return settings.Get(); }
    GameMode Mode() const { return mode; }
    void Open(GameSettings* newSettings, GameMode newMode);
    /// The mode stays the same while the game runs, so this is only raised before its first scene.
    Multicast<GameMode> OnModeChanged;

    /// Whether the current mode is one of these.
    static bool Includes(GameMode modes) { return HasAny(modes, Current().mode); }

    /// Raised when the player has completed everything: each level, quest and chest. Also raised if anything
    /// is completed after that.
    Multicast<> OnCompleted;

private:
    Ref<GameSettings> settings;
    GameMode mode = GameMode::Retail;
};

}  // namespace quib
