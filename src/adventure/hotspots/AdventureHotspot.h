#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "adventure/house/IInteractive.h"
#include "adventure/walking/AdventureCharacter.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"
#include "game/catalog/LoadSettings.h"
#include "game/catalog/RoomAsset.h"
#include "game/save/GameProgression.h"

namespace engine {
class SpriteClip;
}

namespace quib {

class AdventureInteraction;
class BattleTrigger;
class BingoItem;
class GameSave;
class UIInputLabel;

/// What the use of a thing leads to. Files may keep the numbers.
enum class HotspotAction { None = 0, Pickup = 1, LoadRoom = 2, LevelSelection = 3, BattleTrigger = 4 };
BOOST_DESCRIBE_ENUM(HotspotAction, None, Pickup, LoadRoom, LevelSelection, BattleTrigger)

/// Something in a room that the player can use. A tap lets the character go there first. Then somebody may
/// say something about it, its interaction happens, and it may lead elsewhere. A few of its fields are for
/// rooms that aren't drawn yet.
class AdventureHotspot : public Component, public IInteractive {
public:
    /// Until then it is locked, and somebody says so. Other conditions, also the one of this name, are
    /// Requirements.
    struct ChapterRequirement {
        Progress requirement = Progress::Unlocked;
        Ref<BattleChapter> chapter;
        DialogueReference lockedDialogue;

        BOOST_DESCRIBE_CLASS(ChapterRequirement, (), (requirement, chapter, lockedDialogue), (), ())
    };
    /// What is said instead once the player has come so far; one after the other, use by use.
    struct ProgressionDialogue {
        Requirements requirements;
        std::vector<DialogueReference> dialogueReferences;

        BOOST_DESCRIBE_CLASS(ProgressionDialogue, (), (requirements, dialogueReferences), (), ())
    };
    /// Where it leads, with what it takes for that.
    struct Outcome {
        HotspotAction action = HotspotAction::None;
        Ref<BingoItem> pickup;
        Ref<BattleTrigger> battleTrigger;
        Ref<RoomAsset> roomToLoad;
        std::string spawnPoint;   // in that room
        float zoomAnimation = 0;  // by which the camera moves on the way out
        LoadingPreset loadingPreset = LoadingPreset::Default;

        BOOST_DESCRIBE_CLASS(Outcome, (),
                             (action, pickup, battleTrigger, roomToLoad, spawnPoint, zoomAnimation,
                              loadingPreset),
                             (), ())
    };

    bool CanBeSelected() const override { return canBeSelected && IsEnabled(); }
    void SetCanBeSelected(bool value);
    Multicast<IInteractive*>& OnCanBeSelectedChanged() override { return canBeSelectedChanged; }
    SpriteOutline* Outline() const override { return outline.Get(); }
    bool IsSelected() const { return isSelected; }
    /// With a stick or keys it is selected together with its primary one, and used with the other button.
    IInteractive* ProxySelection() const override;
    AdventureHotspot* SecondaryHotspot() const { return secondaryHotspot.Get(); }
    void SetSecondaryHotspot(AdventureHotspot& value);

    void OnSelected() override;
    void OnDeselected() override;
    void OnTap() override;
    void OnInteract(bool secondary) override;
    /// Infinity without a place from which it can be reached. Things that lead on seem nearer than they are,
    /// so that they win over what hangs beside them.
    float DistanceTo(glm::vec2 point) const override;

    /// Everything that happens when it is used, except the way there.
    Routine TriggerAction();

    /// The player hasn't come far enough.
    bool IsLocked() const { return isLocked; }

    /// Where to stand to use it; none if anywhere will do.
    Object* WalkTo() const;

    FaceDirection walkToFaceDirection = FaceDirection::None;  // none: towards it
    std::vector<ChapterRequirement> requiredChapters;
    bool collisionActivation = false;  // used by walking into its reach
    Ref<SoundDef> activationSound;
    Ref<SpriteClip> activationAnimation;
    Ref<AdventureInteraction> interaction;  // none: the one beside it, if there is one
    DialogueReference dialogue;
    std::vector<ProgressionDialogue> progressionDialogues;  // the last one that is met counts
    Outcome outcome;
    /// In its place, if there are requirements and they are met.
    Outcome progressionOutcome;
    Requirements progressionActionRequirements;
    bool progressionActionIgnoreDefaultDialogue = false;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine TapCoroutine();
    FaceDirection FaceFrom(glm::vec2 place) const;
    void TriggerFeedback();
    Routine ShowLocked();
    bool HasProgressed() const;
    float Attraction(glm::vec2 from) const;
    bool IsFacedFrom(glm::vec2 place) const;
    void ChooseDialogue();
    Routine Perform(Outcome what);
    void SaveReady(GameSave& save);
    void SetLocked(bool value);
    const ChapterRequirement* FindMissing(const GameSave& save) const;
    void SetMarked(bool value);
    void UpdateMark();
    void ShowOutline(bool value, float seconds);
    void OutlineFaded();
    void ShowLabel(bool value);
    void MakeLabel(const Object& look);
    void UpdateInteractable();

    Ref<AdventureHotspot> secondaryHotspot;  // one that is used from the same place
    Ref<SpriteOutline> outline;              // none: the one on its object or below it
    bool customOutlineStyle = false;
    Ref<UIInputLabel> gamepadLabel;   // of the button that uses it; none: the usual one, on its picture
    bool showLabelWhenLocked = true;  // it then says that it is locked
    Ref<Object> interactableVisual;   // there as long as it can be used
    Ref<Object> walkTo;               // none: its child of that name
    AdventureCharacter::CustomTargetMarker targetMarker;
    bool dialogueTop = false;       // its window is at the top
    Ref<Object> lockedReturnTo;     // where the character goes back to when it is locked
    Ref<Object> lockedPushTrigger;  // there as long as it is locked

    Ref<AdventureHotspot> primaryHotspot;
    bool canBeSelected = true;
    Multicast<IInteractive*> canBeSelectedChanged;
    bool isSelected = false;
    bool isMarked = false;  // also together with its primary one
    bool isOutlined = false;
    bool isLocked = false;
    DialogueReference lockedDialogue;
    size_t progressionIndex = 0;
    RoutineHandle activating;  // a character is on the way to it

    BOOST_DESCRIBE_CLASS(AdventureHotspot, (Component),
                         (walkToFaceDirection, requiredChapters, collisionActivation, activationSound,
                          activationAnimation, interaction, dialogue, progressionDialogues, outcome,
                          progressionOutcome, progressionActionRequirements,
                          progressionActionIgnoreDefaultDialogue),
                         (),
                         (secondaryHotspot, outline, customOutlineStyle, gamepadLabel, showLabelWhenLocked,
                          interactableVisual, walkTo, targetMarker, dialogueTop, lockedReturnTo,
                          lockedPushTrigger))
};

}  // namespace quib
