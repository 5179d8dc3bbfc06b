/*
 * Registers the component that holds a comic frame's timing and sounds.
 */
#include "story/comics/ComicFrame.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ComicFrame)

}  // namespace quib
