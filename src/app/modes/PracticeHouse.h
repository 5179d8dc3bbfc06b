#pragma once

#include "engine/objects/Component.h"
#include "game/flow/AdventureMode.h"

namespace quib {

/// Takes the place of the adventure until that can be played: a room in which one can only leave.
class PracticeHouse : public engine::Component, public AdventureMode {
public:
    engine::Routine Load() override { return {}; }
    engine::Routine Unload() override { return {}; }
    engine::RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr argument,
                                   const LoadSettings* settings) override;
    const RoomAsset* CurrentRoom() const override { return currentRoom.Get(); }

    /// Into the last battle that the player has unlocked.
    void Fight();
    void Leave();

private:
    Ref<const RoomAsset> currentRoom;

    BOOST_DESCRIBE_CLASS(PracticeHouse, (Component), (), (), ())
};

}  // namespace quib
