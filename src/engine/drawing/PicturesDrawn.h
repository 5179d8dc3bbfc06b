#pragma once

#include "engine/routines/Routine.h"

namespace engine {

/// Ends when all pictures that the next frame needs are ready, so that none is missing when it is uncovered.
/// Waits no longer than `maxSeconds`, however slow the machine is.
Routine PicturesDrawn(double maxSeconds = 3);

}  // namespace engine
