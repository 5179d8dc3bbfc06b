#pragma once

#include "core/Engine.h"
#include "engine/basics/Random.h"
#include "engine/frame/World.h"

namespace quib {

/// Chance in what is heard. It isn't that of the game: sounds end by the clock of the loudspeakers, so it
/// would be asked at other moments when a tape is played, and the game would go another way.
struct SoundChance : WorldPart {
    Random random;

    static Random& Get() { return World::Current().Part<SoundChance>().random; }
};

}  // namespace quib
