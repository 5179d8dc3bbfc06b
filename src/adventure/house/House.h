#pragma once

#include "core/Engine.h"
#include "engine/basics/Rect.h"
#include "engine/events/Multicast.h"
#include "game/catalog/LoadSettings.h"
#include "game/flow/AdventureMode.h"
#include "presentation/effects/SpriteOutline.h"

namespace engine {
class Collider;
class Material;
}  // namespace engine

namespace quib {

class IInteractive;
class Room;
class SoundDef;

/// The player's character, as the rooms see it: an AdventureCharacter.
class HouseWalker : public Component {
public:
    /// Whether the character stands with this collider. Triggers ask.
    virtual bool IsWalkCollider(const Collider& collider) const = 0;
    /// What the camera follows; null: the character itself.
    virtual const Object* CameraTarget() const = 0;
    virtual void SetFaceAngle(float angle) = 0;

private:
    BOOST_DESCRIBE_CLASS(HouseWalker, (Component), (), (), ())
};

/// The player's input in the house, as the characters see it: an AdventureInputManager.
class HouseInput {
public:
    /// Locked during dialogues and cutscenes; see InputLock.
    virtual bool LockAdventureInput() const = 0;
    virtual void SetLockAdventureInput(bool value) = 0;
    /// Whether the player steers the character with a gamepad or keys instead of pointing. Only then the
    /// nearest thing is selected automatically.
    virtual bool IsSteering() const = 0;
    /// May be null.
    virtual IInteractive* Selected() const = 0;
    virtual void SetSelected(IInteractive* value) = 0;
    /// Shown where the character is walking to; may be null.
    virtual Object* WalkTargetMarker() const = 0;
    /// Shown on a thing when it is used, so that even those with nothing to say respond; may be null.
    virtual Object* UsedEffect() const = 0;

protected:
    virtual ~HouseInput() = default;
};

/// The house, as everything in it sees it: the current room, the player's character, and the shared looks and
/// sounds. Adventurer implements it.
class House : public Component, public AdventureMode {
public:
    /// May be null.
    static House* Main();
    /// The player's character if it stands with this collider, or else null.
    static HouseWalker* WalkerWith(const Collider& collider);

    virtual HouseWalker* Walker() const = 0;
    virtual HouseInput* PlayerInput() const = 0;

    using AdventureMode::LoadRoom;
    virtual RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint = "",
                                   SpawnArgumentPtr argument = nullptr,
                                   LoadingPreset preset = LoadingPreset::Default) = 0;

    /// Null until the room is loaded.
    virtual Room* CurrentRoomInstance() const = 0;
    virtual void SetCurrentRoomAsset(RoomAsset* value) = 0;
    Multicast<Room*> OnRoomChanged;
    /// How far the camera may see; of size 0 if there are no limits.
    virtual Rect CameraLimits() const = 0;
    /// Switches the house to day until the player leaves it.
    virtual void MakeDay() = 0;

    // The outlines of selected things.
    const SpriteOutline::OutlineStyle& ObjectOutline() const { return objectOutline; }
    const SpriteOutline::OutlineStyle& DoorOpenOutline() const { return doorOpenOutline; }

    const Material* RoomTransitionMaterial() const { return roomTransitionMaterial.Get(); }
    SoundDef* RoomAppearSound() const { return roomAppearSound.Get(); }
    SoundDef* RoomDisappearSound() const { return roomDisappearSound.Get(); }
    SoundDef* DoorSound() const { return doorSound.Get(); }
    SoundDef* DoorLockedSound() const { return doorLockedSound.Get(); }

private:
    SpriteOutline::OutlineStyle objectOutline;
    SpriteOutline::OutlineStyle doorOpenOutline;
    Ref<Material> roomTransitionMaterial;  // marks the overlays that fade a room; see Room
    Ref<SoundDef> roomAppearSound;
    Ref<SoundDef> roomDisappearSound;
    Ref<SoundDef> doorSound;
    Ref<SoundDef> doorLockedSound;

    BOOST_DESCRIBE_CLASS(House, (Component), (), (),
                         (objectOutline, doorOpenOutline, roomTransitionMaterial, roomAppearSound,
                          roomDisappearSound, doorSound, doorLockedSound))
};

}  // namespace quib
