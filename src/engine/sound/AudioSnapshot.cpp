/*
 * Registers snapshots as assets; GroupLevels::Show reads their levels.
 */
#include "engine/sound/AudioSnapshot.h"

#include "engine/data/Describe.h"

namespace engine {

REGISTER_ASSET(AudioSnapshot)

}  // namespace engine
