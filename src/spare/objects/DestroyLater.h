#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Tells all DestroyListeners of the object and below it at once, and destroys it after so many seconds of
/// the game's time.
void DestroyNicely(Object& object, float delay);

}  // namespace quib
