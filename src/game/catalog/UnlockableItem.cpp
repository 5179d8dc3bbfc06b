#include "game/catalog/UnlockableItem.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(UnlockableItem)
REGISTER_ASSET(BingoItem)

}  // namespace quib
