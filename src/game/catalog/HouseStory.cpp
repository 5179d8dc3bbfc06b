/*
 * Registers the house story asset, which holds its story purely as data.
 */
#include "game/catalog/HouseStory.h"

#include "engine/data/Describe.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_ASSET(HouseStory)

}  // namespace quib
