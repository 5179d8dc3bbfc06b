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

/// What using a thing leads to. Scene files may contain the numbers.
enum class HotspotAction { None = 0, Pickup = 1, LoadRoom = 2, LevelSelection = 3, BattleTrigger = 4 };
BOOST_DESCRIBE_ENUM(HotspotAction, None, Pickup, LoadRoom, LevelSelection, BattleTrigger)

/// A thing in a room that the player can use. After a tap the character first walks there. Then a dialogue
/// plays, the interaction runs, and the outcome may lead elsewhere.
class AdventureHotspot : public Component, public IInteractive {
public:
    /// The thing is locked until the chapter has got this far, and `lockedDialogue` says so. For any other
    /// condition use Requirements.
    struct ChapterRequirement {
        Progress requirement = Progress::Unlocked;
        Ref<BattleChapter> chapter;
        DialogueReference lockedDialogue;

        BOOST_DESCRIBE_CLASS(ChapterRequirement, (), (requirement, chapter, lockedDialogue), (), ())
    };
    /// Replaces the usual dialogue once the requirements are met. Each use plays the next one.
    struct ProgressionDialogue {
        Requirements requirements;
        std::vector<DialogueReference> dialogueReferences;

        BOOST_DESCRIBE_CLASS(ProgressionDialogue, (), (requirements, dialogueReferences), (), ())
    };
    /// What using it leads to, and the data for that.
    struct Outcome {
        HotspotAction action = HotspotAction::None;
        Ref<BingoItem> pickup;
        Ref<BattleTrigger> battleTrigger;
        Ref<RoomAsset> roomToLoad;
        std::string spawnPoint;   // in `roomToLoad`
        float zoomAnimation = 0;  // added to the camera's zoom on the way out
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
    /// With a stick or keys, a secondary hotspot is selected through its primary one and used with the other
    /// button.
    IInteractive* ProxySelection() const override;
    AdventureHotspot* SecondaryHotspot() const { return secondaryHotspot.Get(); }
    void SetSecondaryHotspot(AdventureHotspot& value);
    /// The thing this one sticks to. With a stick or keys, this one is selected wherever that one would be.
    void SetCarrier(AdventureHotspot& value) { carrier = &value; }

    void OnSelected() override;
    void OnDeselected() override;
    void OnTap() override;
    void OnInteract(bool secondary) override;
    /// Infinity if there is no place to reach it from. What the player's character looks at counts as nearer
    /// than it is.
    float DistanceTo(glm::vec2 point) const override;
    bool IsDoorAhead(glm::vec2 place, glm::vec2 way) const override;

    /// Does everything that using it entails, except walking there.
    Routine TriggerAction();

    /// Whether the player hasn't got far enough yet.
    bool IsLocked() const { return isLocked; }

    /// Where to stand to use it; null if anywhere will do.
    Object* WalkTo() const;

    FaceDirection walkToFaceDirection = FaceDirection::None;  // None: towards the thing
    std::vector<ChapterRequirement> requiredChapters;
    bool collisionActivation = false;  // used by walking into its area, without a button
    Ref<SoundDef> activationSound;
    Ref<SpriteClip> activationAnimation;
    Ref<AdventureInteraction> interaction;  // null: the one on the same object, if any
    DialogueReference dialogue;
    bool dialogueTop = false;                               // shows the dialogue window at the top
    std::vector<ProgressionDialogue> progressionDialogues;  // the last one whose requirements are met is used
    Outcome outcome;
    /// Replaces `outcome` if there are requirements and all are met.
    Outcome progressionOutcome;
    Requirements progressionActionRequirements;
    bool progressionActionIgnoreDefaultDialogue = false;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine TapCoroutine();
    Routine Use();
    FaceDirection FaceFrom(glm::vec2 place) const;
    void TriggerFeedback();
    Routine ShowLocked();
    bool HasProgressed() const;
    float Attraction(glm::vec2 from, float distance) const;
    float Faced(glm::vec2 place, glm::vec2 ahead) const;
    void ChooseDialogue();
    Routine Perform(Outcome what);
    void SaveLoaded(GameSave& save);
    void SetLocked(bool value);
    const ChapterRequirement* FindMissing(const GameSave& save) const;
    void SetMarked(bool value);
    void UpdateMark();
    void ShowOutline(bool value, float seconds);
    void OutlineFaded();
    void ShowLabel(bool value);
    void MakeLabel(const Object& look);
    void UpdateInteractable();

    Ref<AdventureHotspot> secondaryHotspot;  // another one that is used from the same place
    Ref<SpriteOutline> outline;              // null: the one on its object or below it
    bool customOutlineStyle = false;
    Ref<UIInputLabel> gamepadLabel;   // shows the button that uses it; null: creates one on its picture
    bool showLabelWhenLocked = true;  // using it then says that it is locked
    Ref<Object> interactableVisual;   // active while it can be used
    Ref<Object> walkTo;               // null: the child named "WalkTo"
    AdventureCharacter::CustomTargetMarker targetMarker;
    Ref<Object> lockedReturnTo;     // where the character walks back to if it is locked
    Ref<Object> lockedPushTrigger;  // active while it is locked

    Ref<AdventureHotspot> primaryHotspot, carrier;
    bool canBeSelected = true;
    Multicast<IInteractive*> canBeSelectedChanged;
    bool isSelected = false;
    bool isMarked = false;  // selected, or its primary hotspot is
    bool isOutlined = false;
    bool isLocked = false;
    DialogueReference lockedDialogue;
    size_t progressionIndex = 0;
    RoutineHandle activating;  // running while a character walks to it or uses it
    double restsUntil = 0;     // ignores taps until then

    BOOST_DESCRIBE_CLASS(AdventureHotspot, (Component),
                         (walkToFaceDirection, requiredChapters, collisionActivation, activationSound,
                          activationAnimation, interaction, dialogue, dialogueTop, progressionDialogues,
                          outcome, progressionOutcome, progressionActionRequirements,
                          progressionActionIgnoreDefaultDialogue),
                         (),
                         (secondaryHotspot, outline, customOutlineStyle, gamepadLabel, showLabelWhenLocked,
                          interactableVisual, walkTo, targetMarker, lockedReturnTo, lockedPushTrigger))
};

}  // namespace quib
