#pragma once

#include <string>

#include "adventure/house/House.h"
#include "adventure/rooms/Room.h"
#include "adventure/walking/AdventureCharacter.h"
#include "game/save/GameProgression.h"
#include "ui/phone/UISmartphone.h"

namespace quib {

class AdventureInputManager;
class ISpawnPoint;
class SoundDef;

/// The house as a mode of the game: loads its rooms and places the player's character in them. Lives in the
/// mode's own scene, and so do the characters, which only visit the rooms.
///
///     Adventurer::Main()->LoadRoom(kitchen, "corridor");
class Adventurer : public House {
public:
    static constexpr int order = -30;

    /// May be null.
    static Adventurer* Main();

    /// Phone messages that arrive on entering a room, once the requirements are met.
    struct MessagesTrigger {
        Requirements requirements;
        UISmartphone::MessageSetType messageSet = UISmartphone::MessageSetType::Undefined;
        DialogueReference dialogue;  // played before the messages

        BOOST_DESCRIBE_CLASS(MessagesTrigger, (), (requirements, messageSet, dialogue), (), ())
    };

    Routine Load() override { return {}; }
    Routine Unload() override { return {}; }

    RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr argument,
                           const LoadSettings* settings) override;
    RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint = "",
                           SpawnArgumentPtr argument = nullptr,
                           LoadingPreset preset = LoadingPreset::Default) override;
    /// Starts in a room that is already loaded. If the spawn point's name is empty or unknown, the room's
    /// default is used.
    void StartRoom(Room& room, const std::string& spawnPoint, SpawnArgumentPtr argument = nullptr);

    // The asset is current as soon as its room begins to load; the instance is null until loading is done.
    const RoomAsset* CurrentRoom() const override { return currentRoomAsset.Get(); }
    Room* CurrentRoomInstance() const override;
    void SetCurrentRoomAsset(RoomAsset* value) override;
    Rect CameraLimits() const override;
    RoomAsset* PreviousRoomAsset() const { return previousRoomAsset.Get(); }
    Multicast<RoomAsset*, RoomAsset*> OnRoomAssetChanged;  // from, to

    /// The character the player controls, or null.
    AdventureCharacter* CurrentCharacter() const { return currentCharacter.Get(); }
    void SetCurrentCharacter(AdventureCharacter* value);
    AdventureCharacter* GetCharacter(RoomCharacter character) const;

    HouseWalker* Walker() const override { return currentCharacter.Get(); }

    AdventureInputManager* Input() const { return input.Get(); }
    HouseInput* PlayerInput() const override;

    void MakeDay() override;

protected:
    void OnEnabled() override;

private:
    Routine LoadRoomCoroutine(std::string spawnPoint, SpawnArgumentPtr argument,
                              std::optional<LoadSettings> settings);
    Routine StartRoomCoroutine(Ref<ISpawnPoint> spawnPoint, SpawnArgumentPtr argument);
    Routine ReceiveMessagesCoroutine(MessagesTrigger trigger);
    void ShowDay(const Room& room) const;
    void PlayMusic();
    void RoomInstanceChanged(Object* instance);
    void ChooseCharacter(Room* room);
    void MoveToHouseScene(AdventureCharacter& character) const;

    Ref<AdventureCharacter> tobran;
    Ref<AdventureCharacter> quib;
    Ref<AdventureInputManager> input;
    std::vector<MessagesTrigger> messagesTriggers;
    DialogueReference morning;  // once it has been played, it is day in the house
    Ref<SoundDef> nightMusic;
    Ref<SoundDef> dayMusic;

    Ref<AdventureCharacter> currentCharacter;
    Ref<RoomAsset> currentRoomAsset;
    Ref<RoomAsset> previousRoomAsset;
    bool isDay = false;
    RoutineHandle starting;  // the routine of the spawn point

    BOOST_DESCRIBE_CLASS(Adventurer, (House), (), (),
                         (tobran, quib, input, messagesTriggers, morning, nightMusic, dayMusic))
};

}  // namespace quib
