#pragma once

namespace quib {

class BattleLevel;
class RoomAsset;

// Whether the place exists and is part of the current game mode. If not, logs why.
bool MayPlay(const BattleLevel& level);
bool MayEnter(const RoomAsset& room);

}  // namespace quib
