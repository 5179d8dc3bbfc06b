#pragma once

#include "core/Engine.h"
#include "engine/basics/Random.h"
#include "engine/frame/World.h"

namespace quib {

/// Random numbers for visual details, separate from the game's: which of three splinters flies off must not
/// decide which hero the next monster attacks.
struct VisualRandom : WorldPart {
    Random random;

    static Random& Get() { return World::Current().Part<VisualRandom>().random; }
};

}  // namespace quib
