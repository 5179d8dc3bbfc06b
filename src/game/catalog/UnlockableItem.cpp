/*
 * Registers three asset types: UnlockableItem, BingoItem and OSTItem.
 */
#include "game/catalog/UnlockableItem.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_ASSET(UnlockableItem)
REGISTER_ASSET(BingoItem)
REGISTER_ASSET(OSTItem)

}  // namespace quib
