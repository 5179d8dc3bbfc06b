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

/// The player's character, as the rooms know it: an AdventureCharacter.
class HouseWalker : public Component {
public:
    /// Whether it stands with this one: triggers ask that.
    virtual bool IsWalkCollider(const Collider& collider) const = 0;
    /// What the camera follows; none: the character itself.
    virtual const Object* CameraTarget() const = 0;
    virtual void SetFaceAngle(float angle) = 0;

private:
    BOOST_DESCRIBE_CLASS(HouseWalker, (Component), (), (), ())
};

/// What the player does in the house, as the characters know it: an AdventureInputManager.
class HouseInput {
public:
    /// Whatever tells a story locks it meanwhile; see InputLock.
    virtual bool LockAdventureInput() const = 0;
    virtual void SetLockAdventureInput(bool value) = 0;
    /// The player leads the character by hand, with a gamepad or with keys, and points at nothing. Only then
    /// the nearest thing is selected by itself.
    virtual bool IsLeading() const = 0;
    /// Or none.
    virtual IInteractive* Selected() const = 0;
    virtual void SetSelected(IInteractive* value) = 0;
    /// Shown where a character walks to; may be none.
    virtual Object* WalkTargetMarker() const = 0;
    /// Shown on a thing that was used, so that even those with nothing to say answer; may be none.
    virtual Object* UsedEffect() const = 0;

protected:
    virtual ~HouseInput() = default;
};

/// The house as those in it know it: which room one is in, who walks there, and how things look and sound
/// everywhere. The Adventurer is built on top.
class House : public Component, public AdventureMode {
public:
    /// Or none.
    static House* Main();
    /// The player's character, if it stands with this collider; otherwise none.
    static HouseWalker* WalkerWith(const Collider& collider);

    virtual HouseWalker* Walker() const = 0;
    virtual HouseInput* InputOfPlayer() const = 0;

    using AdventureMode::LoadRoom;
    virtual RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint = "",
                                   SpawnArgumentPtr argument = nullptr,
                                   LoadingPreset preset = LoadingPreset::Default) = 0;

    /// None until it is there.
    virtual Room* CurrentRoomInstance() const = 0;
    virtual void SetCurrentRoomAsset(RoomAsset* value) = 0;
    Multicast<Room*> OnRoomChanged;
    /// How far the camera may see; of no size if there are no limits.
    virtual Rect CameraLimits() const = 0;
    /// Until the player is somewhere else: the house sounds like it.
    virtual void MakeDay() = 0;

    // How the things of a room are marked when they are selected.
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
    Ref<Material> roomTransitionMaterial;  // of what fades over a room; see Room
    Ref<SoundDef> roomAppearSound;
    Ref<SoundDef> roomDisappearSound;
    Ref<SoundDef> doorSound;
    Ref<SoundDef> doorLockedSound;

    BOOST_DESCRIBE_CLASS(House, (Component), (), (),
                         (objectOutline, doorOpenOutline, roomTransitionMaterial, roomAppearSound,
                          roomDisappearSound, doorSound, doorLockedSound))
};

}  // namespace quib
