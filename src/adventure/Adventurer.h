#pragma once

#include <string>

#include "adventure/rooms/Room.h"
#include "adventure/walking/AdventureCharacter.h"
#include "engine/events/Multicast.h"
#include "game/catalog/LoadSettings.h"
#include "game/flow/AdventureMode.h"
#include "game/save/GameProgression.h"
#include "presentation/effects/SpriteOutline.h"
#include "ui/phone/UISmartphone.h"

namespace engine {
class Collider;
class Material;
}  // namespace engine

namespace quib {

class AdventureInputManager;
class ISpawnPoint;
class SoundDef;

/// The adventure: it loads the rooms of the house and puts the player's character into them. It belongs to
/// the mode's own scene, as do the characters, which visit the rooms.
///
///     Adventurer::Main()->LoadRoom(kitchen, "corridor");
class Adventurer : public Component, public AdventureMode {
public:
    static constexpr int order = -30;

    /// Or none.
    static Adventurer* Main();
    /// The character that the player leads, if this collider is what he stands with; otherwise none. Triggers
    /// ask it.
    static AdventureCharacter* WalkerWith(const Collider& collider);

    /// Messages that come as soon as the player has got so far, when he enters a room.
    struct MessagesTrigger {
        Requirements requirements;
        UISmartphone::MessageSetType messageSet = UISmartphone::MessageSetType::Undefined;
        DialogueReference dialogue;  // before them

        BOOST_DESCRIBE_CLASS(MessagesTrigger, (), (requirements, messageSet, dialogue), (), ())
    };

    Routine Load() override { return {}; }
    Routine Unload() override { return {}; }

    RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr argument,
                           const LoadSettings* settings) override;
    RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint = "",
                           SpawnArgumentPtr argument = nullptr,
                           LoadingPreset preset = LoadingPreset::Default);
    /// In a room that is there already. Without the name of a spawn point, or with one that it doesn't have,
    /// it takes its usual one.
    void StartRoom(Room& room, const std::string& spawnPoint, SpawnArgumentPtr argument = nullptr);

    // The asset is current from the moment at which the room begins to load. The room itself is none until it
    // is there.
    const RoomAsset* CurrentRoom() const override { return currentRoomAsset.Get(); }
    Room* CurrentRoomInstance() const;
    void SetCurrentRoomAsset(RoomAsset* value);
    RoomAsset* PreviousRoomAsset() const { return previousRoomAsset.Get(); }
    Multicast<RoomAsset*, RoomAsset*> OnRoomAssetChanged;  // from, to
    Multicast<Room*> OnRoomChanged;

    /// Whom the player leads, or none.
    AdventureCharacter* CurrentCharacter() const { return currentCharacter.Get(); }
    void SetCurrentCharacter(AdventureCharacter* value);
    AdventureCharacter* GetCharacter(RoomCharacter character) const;

    AdventureInputManager* Input() const { return input.Get(); }

    // How the things of a room are marked when they are selected.
    const SpriteOutline::OutlineStyle& ObjectOutline() const { return objectOutline; }
    const SpriteOutline::OutlineStyle& DoorOpenOutline() const { return doorOpenOutline; }

    const Material* RoomTransitionMaterial() const { return roomTransitionMaterial.Get(); }
    SoundDef* RoomAppearSound() const { return roomAppearSound.Get(); }
    SoundDef* RoomDisappearSound() const { return roomDisappearSound.Get(); }
    SoundDef* DoorSound() const { return doorSound.Get(); }
    SoundDef* DoorLockedSound() const { return doorLockedSound.Get(); }

    /// Until the player leaves the house: all of it looks and sounds like it.
    void MakeDay();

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
    void TakeHome(AdventureCharacter& character) const;

    Ref<AdventureCharacter> tobran;
    Ref<AdventureCharacter> quib;
    Ref<AdventureInputManager> input;
    SpriteOutline::OutlineStyle objectOutline;
    SpriteOutline::OutlineStyle doorOpenOutline;
    std::vector<MessagesTrigger> messagesTriggers;
    Ref<Material> roomTransitionMaterial;  // of what fades over a room; see Room
    Ref<SoundDef> roomAppearSound;
    Ref<SoundDef> roomDisappearSound;
    Ref<SoundDef> doorSound;
    Ref<SoundDef> doorLockedSound;
    Ref<SoundDef> nightMusic;
    Ref<SoundDef> dayMusic;

    Ref<AdventureCharacter> currentCharacter;
    Ref<RoomAsset> currentRoomAsset;
    Ref<RoomAsset> previousRoomAsset;
    bool isDay = false;
    RoutineHandle starting;  // what happens at the spawn point

    BOOST_DESCRIBE_CLASS(Adventurer, (Component), (), (),
                         (tobran, quib, input, messagesTriggers, objectOutline, doorOpenOutline,
                          roomTransitionMaterial, roomAppearSound, roomDisappearSound, doorSound,
                          doorLockedSound, nightMusic, dayMusic))
};

}  // namespace quib
