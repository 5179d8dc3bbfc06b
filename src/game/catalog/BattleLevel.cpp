/*
 * Registers the level asset and works out from its mode flags and the catalog's current mode
 * whether it is locked.
 */
#include "game/catalog/BattleLevel.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/UnlockableItem.h"

namespace quib {

REGISTER_ASSET(BattleLevel)

bool BattleLevel::IsLocked() const {
    return !Catalog::Includes(includeInModes);
}

}  // namespace quib
