#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Notifies all DestroyWarnings on the object and below it at once, and destroys the object after a delay in
/// game time.
void DestroyWithWarning(Object& object, float delay);

}  // namespace quib
