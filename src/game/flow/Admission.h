#pragma once

namespace quib {

class BattleLevel;
class RoomAsset;

// It is there, and the player has come as far. Otherwise the log says why not.
bool MayPlay(const BattleLevel& level);
bool MayEnter(const RoomAsset& room);

}  // namespace quib
