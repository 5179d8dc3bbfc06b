#pragma once

#include "core/Engine.h"
#include "engine/basics/Random.h"
#include "engine/frame/World.h"

namespace quib {

/// Random numbers for sounds, separate from the game's. Sounds end by the audio clock, so with shared numbers
/// a replayed tape would play out differently.
struct SoundRandom : WorldPart {
    Random random;

    static Random& Get() { return World::Current().Part<SoundRandom>().random; }
};

}  // namespace quib
