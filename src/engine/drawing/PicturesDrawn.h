#pragma once

#include "engine/routines/Routine.h"

namespace engine {

/// Ends when all pictures that the next frame needs are ready, so that none is missing when it is uncovered.
/// Holds up a slow machine for no more than so many seconds.
Routine PicturesDrawn(double mostSeconds = 3);

}  // namespace engine
