#pragma once

#include "core/Engine.h"
#include "engine/basics/Random.h"
#include "engine/frame/World.h"

namespace quib {

/// Chance in what is only seen. It isn't that of the game: which of three splinters flies off must not decide
/// whom the next monster attacks.
struct PictureChance : WorldPart {
    Random random;

    static Random& Get() { return World::Current().Part<PictureChance>().random; }
};

}  // namespace quib
