/*
 * Registers the prepared saved game as an asset type.
 */
#include "game/save/GameSaveTemplate.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(GameSaveTemplate)

}  // namespace quib
