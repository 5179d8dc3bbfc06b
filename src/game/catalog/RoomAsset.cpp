#include "game/catalog/RoomAsset.h"

#include "engine/data/Describe.h"
#include "game/catalog/Catalog.h"

namespace quib {

REGISTER_ASSET(RoomAsset)

bool RoomAsset::IsLocked() const {
    return !Catalog::Includes(includeInModes);
}

}  // namespace quib
