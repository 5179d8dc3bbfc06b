#pragma once

#include <string>

#include "adventure/input/IInteractive.h"
#include "adventure/walking/AdventureCharacter.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"
#include "game/catalog/LoadSettings.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

/// Something in a room that the player can use. A tap lets the character go there first. Then somebody may
/// say something about it, its reactions happen, and it may lead into another room.
class AdventureHotspot : public Component, public IInteractive {
public:
    bool CanBeSelected() const override { return canBeSelected && IsEnabled(); }
    void SetCanBeSelected(bool value);
    Multicast<IInteractive*>& OnCanBeSelectedChanged() override { return canBeSelectedChanged; }
    SpriteOutline* Outline() const override { return outline.Get(); }
    bool IsSelected() const { return isSelected; }
    /// Who leads the character by hand selects it together with its primary one, and used with the other
    /// button.
    IInteractive* ProxySelection() const override;
    AdventureHotspot* SecondaryHotspot() const { return secondaryHotspot.Get(); }
    void SetSecondaryHotspot(AdventureHotspot& value);

    void OnSelected() override;
    void OnDeselected() override;
    void OnTap() override;
    void OnInteract(bool secondary) override;
    /// Infinity without a place from which it can be reached.
    float DistanceTo(glm::vec2 point) const override;

    /// All that happens when it is used, but for the way there.
    Routine TriggerAction();

    /// From where it is used; none if that can be anywhere.
    Object* WalkTo() const;

    FaceDirection walkToFaceDirection = FaceDirection::None;  // none: towards it
    Ref<SoundDef> activationSound;
    DialogueReference dialogue;
    Ref<RoomAsset> roomToLoad;  // a door; none: all else
    std::string spawnPoint;     // in that room
    LoadingPreset loadingPreset = LoadingPreset::Default;

protected:
    void OnEnabled() override;

private:
    Routine TapCoroutine();
    FaceDirection FaceFrom(glm::vec2 place) const;
    void ShowOutline(bool value);
    void OutlineFaded();

    Ref<AdventureHotspot> secondaryHotspot;  // one that is used from the same place
    Ref<SpriteOutline> outline;              // none: the one on its object or below it
    bool customOutlineStyle = false;
    Ref<Object> walkTo;  // none: its child of that name
    AdventureCharacter::CustomTargetMarker targetMarker;
    bool dialogueTop = false;  // its window is at the top

    Ref<AdventureHotspot> primaryHotspot;
    bool canBeSelected = true;
    Multicast<IInteractive*> canBeSelectedChanged;
    bool isSelected = false;
    RoutineHandle activating;  // somebody is on the way to it

    BOOST_DESCRIBE_CLASS(AdventureHotspot, (Component),
                         (walkToFaceDirection, activationSound, dialogue, roomToLoad, spawnPoint,
                          loadingPreset),
                         (),
                         (secondaryHotspot, outline, customOutlineStyle, walkTo, targetMarker, dialogueTop))
};

}  // namespace quib
