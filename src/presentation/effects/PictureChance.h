#pragma once

#include "core/Engine.h"
#include "engine/basics/Random.h"
#include "engine/frame/World.h"

namespace quib {

/// Random numbers for what is only seen. The game has its own: which of three splinters flies off must not
/// decide which hero the next monster attacks.
struct PictureChance : WorldPart {
    Random random;

    static Random& Get() { return World::Current().Part<PictureChance>().random; }
};

}  // namespace quib
