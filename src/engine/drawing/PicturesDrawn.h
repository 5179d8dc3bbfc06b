#pragma once

#include "engine/routines/Routine.h"

namespace engine {

/// Ends when all pictures are there that the next frame asks for, so that what is uncovered then is whole. A
/// slow machine isn't held up for longer than so many seconds.
Routine PicturesDrawn(double mostSeconds = 3);

}  // namespace engine
