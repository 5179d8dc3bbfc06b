#pragma once

#include <string>

#include "engine/references/Ref.h"
#include "game/catalog/LoadSettings.h"

namespace quib {

class BattleLevel;
class RoomAsset;
class GameSaveReference;

/// What to load next, as set in buttons, triggers and chapters.
class GameLoadReference {
public:
    enum class LoadType { None = 0, Start = 1, Room = 2, Level = 3, Credits = 4 };
    BOOST_DESCRIBE_NESTED_ENUM(LoadType, None, Start, Room, Level, Credits)

    LoadType load = LoadType::None;
    Ref<RoomAsset> room;
    std::string spawnPoint;  // in the room
    Ref<BattleLevel> level;
    LoadingPreset preset = LoadingPreset::Default;

    static GameLoadReference FromRoom(RoomAsset& room, std::string spawnPoint = "");
    static GameLoadReference FromLevel(BattleLevel& level);

    bool IsSet() const;
    /// Throws unless it refers to a room or a level.
    GameSaveReference ToSaveReference() const;

private:
    BOOST_DESCRIBE_CLASS(GameLoadReference, (), (load, room, spawnPoint, level, preset), (), ())
};

}  // namespace quib
