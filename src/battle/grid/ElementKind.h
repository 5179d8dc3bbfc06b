#pragma once

#include "core/data/Flags.h"

namespace quib {

/// Tells elements apart for code that can't know their classes because these are built on top of it. Each
/// class adds its own kind to those of its base.
enum class ElementKind {
    None = 0,
    Player = 1 << 0,
    PlayerGhost = 1 << 1,  // shows where a hero will stand
    Enemy = 1 << 2,
    Minion = 1 << 3,  // too small to count
    Boss = 1 << 4,
    GhostEnemy = 1 << 5,
    Spawner = 1 << 6,
    InvisibleSpawner = 1 << 7,
    Egg = 1 << 8,
    Statue = 1 << 9,
    Goo = 1 << 10,
    Vegetation = 1 << 11,
    Door = 1 << 12,
    Trap = 1 << 13,
    SpikeCube = 1 << 14,
    Pickup = 1 << 15,
    Cutscene = 1 << 16,
    Shadow = 1 << 17,
    Destination = 1 << 18,
    IgnoresGlitch = 1 << 20,  // illusions can't hide it
    ShadowWall = 1 << 21,     // one of the heroes can cross it, but not stop there
    RequiredToWin = 1 << 19,  // the level isn't won while one is left
    Turret = 1 << 22,
    Lava = 1 << 23,  // a trap that swallows whatever is pushed into it
};
constexpr void IsSetOfFlags(ElementKind) {}

}  // namespace quib
