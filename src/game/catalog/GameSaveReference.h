#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "core/Engine.h"

namespace quib {

class BattleLevel;
class GameLoadReference;
class RoomAsset;

/// A place as stored in the saved game: a level of a chapter, or a room.
class GameSaveReference {
public:
    std::string chapterId;
    int levelIndex = 0;
    std::string roomId;
    std::string spawnPoint;  // in the room

    /// The level must belong to a chapter.
    static GameSaveReference FromLevel(const BattleLevel& level);
    static GameSaveReference FromRoom(const RoomAsset& room, std::string spawnPoint = "");

    bool IsSet() const { return !chapterId.empty() || !roomId.empty(); }
    /// If the place no longer exists, logs an error and returns an empty reference.
    GameLoadReference ToLoadReference() const;

    bool operator==(const GameSaveReference&) const = default;

private:
    BOOST_DESCRIBE_CLASS(GameSaveReference, (), (chapterId, levelIndex, roomId, spawnPoint), (), ())
};

}  // namespace quib
