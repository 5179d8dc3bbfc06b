#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Notifies all DestroyListeners on the object and below it at once, and destroys the object after a delay in
/// game time.
void DestroyNicely(Object& object, float delay);

}  // namespace quib
