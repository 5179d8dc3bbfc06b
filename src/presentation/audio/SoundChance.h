#pragma once

#include "core/Engine.h"
#include "engine/basics/Random.h"
#include "engine/frame/World.h"

namespace quib {

/// Random numbers for sounds. The game has its own: sounds end by the clock of the loudspeakers, so they
/// would draw at other moments when a tape is played, and the game would go another way.
struct SoundChance : WorldPart {
    Random random;

    static Random& Get() { return World::Current().Part<SoundChance>().random; }
};

}  // namespace quib
