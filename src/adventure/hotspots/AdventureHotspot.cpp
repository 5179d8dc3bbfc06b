/*
 * Takes a usable thing from selection to its outcome. A tap runs TapCoroutine, which walks the
 * character there before Use; a button stops any walk and runs Use directly. Use leads to
 * TriggerAction, which either tells that the thing is locked or plays the dialogue and interaction
 * and then calls Perform. Both ways in share the handle `activating`. The lock follows the saved
 * game: SaveLoaded compares it with the required chapters, and SetLocked passes the result on to
 * the visuals.
 */
#include "adventure/hotspots/AdventureHotspot.h"

#include "adventure/camera/AdventureCameraMovement.h"
#include "adventure/depth/AdventureSortingReference.h"
#include "adventure/hotspots/AdventureHotspotProximity.h"
#include "adventure/hotspots/BattleTrigger.h"
#include "adventure/house/AdventureInteraction.h"
#include "adventure/house/House.h"
#include "adventure/house/InputLock.h"
#include "adventure/input/AdventureInputManager.h"
#include "adventure/rooms/Room.h"
#include "adventure/rooms/RoomPiece.h"
#include "adventure/walking/AdventureCharacter.h"
#include "core/math/Vectors.h"
#include "engine/animation/SpriteClip.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/log/Log.h"
#include "engine/objects/Copy.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/SaveKeeper.h"
#include "input/labels/UIInputLabel.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/audio/Sound.h"
#include "presentation/effects/SpriteOutline.h"
#include "tween/Animate.h"
#include "ui/bingo/BingoManager.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(AdventureHotspot)

void AdventureHotspot::OnEnabled() {
    // Its own collider is the place to use it from if it has no other.
    if (!Owner().GetInChildren<AdventureHotspotProximity>(Include::All))
        Owner().Add<AdventureHotspotProximity>();
    if (!gamepadLabel) gamepadLabel = Owner().GetInChildren<UIInputLabel>(Include::All);
    // Only this direction is described for scene files, so the link back from the other hotspot is
    // made here.
    if (secondaryHotspot) SetSecondaryHotspot(*secondaryHotspot);
    if (!outline) outline = Owner().GetInChildren<SpriteOutline>(Include::All);
    const House* house = House::Main();
    if (outline) {
        outline->SetEnabled(false);
        outline->SetThicknessMultiplier(0);
        isOutlined = false;
        // Doors and other things get the styles of the house. Battle triggers keep their own, as
        // do those with a custom style.
        if (!customOutlineStyle && house && outcome.action != HotspotAction::BattleTrigger)
            outline->SetStyle(outcome.action == HotspotAction::LoadRoom ? house->DoorOpenOutline()
                                                                        : house->ObjectOutline());
    }
    if (AdventureInputManager* input = AdventureInputManager::Main())
        WhileEnabled(input->OnInputActiveChanged, &AdventureHotspot::UpdateInteractable);
    // Anything with required chapters counts as locked until a save shows otherwise. This also
    // sets the visuals when there is no save yet.
    SetLocked(!requiredChapters.empty());
    SaveKeeper& saves = SaveKeeper::Current();
    WhileEnabled(saves.OnLoaded, &AdventureHotspot::SaveLoaded);
    if (GameSave* save = saves.Save()) SaveLoaded(*save);
}

void AdventureHotspot::OnDisabled() {
    if (gamepadLabel) gamepadLabel->Owner().SetActive(false);
}

Object* AdventureHotspot::WalkTo() const {
    return walkTo ? walkTo.Get() : Owner().Find("WalkTo");
}

void AdventureHotspot::SetSecondaryHotspot(AdventureHotspot& value) {
    secondaryHotspot = &value;
    value.primaryHotspot = this;
}

// Selection

void AdventureHotspot::SetCanBeSelected(bool value) {
    // Tells listeners only about real changes, so setting the same value again is harmless to
    // call.
    if (std::exchange(canBeSelected, value) != value) canBeSelectedChanged(this);
}

static bool IsSteering() {
    const AdventureInputManager* input = AdventureInputManager::Main();
    return input && input->IsSteering();
}

IInteractive* AdventureHotspot::ProxySelection() const {
    // Null when the player points instead of steering, so a secondary hotspot can then be selected
    // by itself.
    return IsSteering() ? primaryHotspot.Get() : nullptr;
}

void AdventureHotspot::OnSelected() {
    isSelected = true;
    SetMarked(true);
    if (secondaryHotspot && secondaryHotspot->IsActiveAndEnabled() && IsSteering())
        secondaryHotspot->SetMarked(true);
}

void AdventureHotspot::OnDeselected() {
    isSelected = false;
    SetMarked(false);
    // Done whether or not the player is steering, since the input may have changed since the
    // selection.
    if (secondaryHotspot) secondaryHotspot->SetMarked(false);
}

// Use

void AdventureHotspot::OnTap() {
    // A tap isn't held back by `activating`, so the pause after a talk needs a time of its own.
    const bool isResting = World::Current().time.Exact(Clock::Scaled) < restsUntil;
    if (CanBeSelected() && !isResting) Start(TapCoroutine(), activating);
}

void AdventureHotspot::OnInteract(bool secondary) {
    if (secondary) {
        // Passes on false, so the other hotspot is used itself and doesn't hand the press to a
        // secondary one of its own.
        if (secondaryHotspot && secondaryHotspot->IsActiveAndEnabled()) secondaryHotspot->OnInteract(false);
    } else if (CanBeSelected() && !activating.IsRunning()) {
        // A button replaces an earlier tap, as another tap would.
        AdventureCharacter* character = AdventureCharacter::Main();
        if (character && character->IsWalking()) character->WalkStop();
        TriggerFeedback();
        Start(Use(), activating);
    }
}

void AdventureHotspot::TriggerFeedback() {
    Sound::Play(*this, activationSound.Get());
    const AdventureInputManager* input = AdventureInputManager::Main();
    const auto* picture = Get<SpriteRenderer>();
    // The effect is placed under the parent, so it isn't part of the object that Perform
    // deactivates after a pickup.
    if (input && input->UsedEffect() && picture)
        Copy(*input->UsedEffect(), Owner().Parent())
            .transform.SetWorldPosition(XY(picture->Bounds().Center(), 0));
    // A clip of its own takes precedence over the animation of the room piece.
    if (activationAnimation) {
        auto* player = Get<SpriteAnimationPlayer>();
        (player ? *player : Owner().Add<SpriteAnimationPlayer>()).Play(activationAnimation);
    } else if (auto* piece = Get<RoomPiece>()) {
        piece->PlayUsedAnimation();
    }
}

/// Ignores taps and the button for a moment afterwards, since players often press once too often in a talk. A
/// lamp can be switched faster.
Routine AdventureHotspot::Use() {
    const Time& time = World::Current().time;
    const uint32_t start = time.Frame();
    co_await AwaitIfAny(TriggerAction());
    // An action that ends in the frame in which it began had no talk or walk to wait for. If a
    // talk ends at 10 seconds, taps are ignored until 10.8. After a mere switch only the button
    // waits, for 0.4 seconds.
    const bool tookTime = time.Frame() != start;
    static constexpr float afterTalk = 0.8f, otherwise = 0.4f;
    if (tookTime) restsUntil = time.Exact(Clock::Scaled) + afterTalk;
    co_await Wait::ForSeconds(tookTime ? afterTalk : otherwise);
}

Routine AdventureHotspot::TapCoroutine() {
    TriggerFeedback();
    AdventureCharacter* character = AdventureCharacter::Main();
    const Object* place = WalkTo();
    // Without a character or a place to stand, the thing is used at once from wherever the
    // character is.
    if (character && place) {
        const glm::vec2 point = place->transform.WorldPosition();
        // The direction is taken from the destination, not from where the character stands now.
        const RoutineHandle walk = character->WalkTo(point, FaceFrom(point), false, true, targetMarker);
        if (!co_await AwaitIfAny(walk)) co_return;  // the player has chosen to go elsewhere
        const AdventureInputManager* input = AdventureInputManager::Main();
        // Arriving isn't enough: the selection may have moved to something else during the walk,
        // and then this one must not be used.
        if (input && input->Selected() != this) {
            const auto* other = dynamic_cast<const Component*>(input->Selected());
            LogWarning("AdventureHotspot: Selected hotspot changed while walking, aborting ({0} != {1})",
                       Owner().Path(), other ? other->Owner().Path() : "none");
            co_return;
        }
    }
    co_await AwaitIfAny(Use());
}

/// Faces the thing's foot on the floor rather than the middle of its picture.
FaceDirection AdventureHotspot::FaceFrom(glm::vec2 place) const {
    if (walkToFaceDirection != FaceDirection::None) return walkToFaceDirection;
    const Object& seen = outline ? outline->Owner() : Owner();
    const auto* reference = seen.Get<AdventureSortingReference>();
    // Order of choice: the sorting reference of the object with the outline, then that object, and
    // without an outline the same for the hotspot's own.
    const Object& standing = reference && reference->sortingReference ? *reference->sortingReference : seen;
    return GetFaceDirection(place, standing.transform.WorldPosition());
}

Routine AdventureHotspot::TriggerAction() {
    // A locked thing plays neither its interaction nor its outcome, and its progress through the
    // dialogues stays where it is.
    if (isLocked) {
        co_await ShowLocked();
        co_return;
    }
    ChooseDialogue();
    // Decided before the dialogue and interaction, so requirements that these fulfil don't change
    // the outcome until the next use.
    const bool hasProgressed = HasProgressed();
    const bool isSilent = hasProgressed && progressionActionIgnoreDefaultDialogue;
    const Ref<AdventureInteraction> doing = interaction ? interaction.Get() : Get<AdventureInteraction>();
    co_await AdventureInteraction::Play(doing, isSilent ? DialogueReference() : dialogue,
                                        DialoguePlayer::Skip::Refused, dialogueTop);
    co_await Perform(hasProgressed ? progressionOutcome : outcome);
}

bool AdventureHotspot::HasProgressed() const {
    // An empty list counts as no progress here, so a progression outcome without requirements is
    // never used.
    return progressionOutcome.action != HotspotAction::None && !progressionActionRequirements.empty() &&
           GameProgression::AreRequirementsMet(progressionActionRequirements);
}

void AdventureHotspot::ChooseDialogue() {
    for (const ProgressionDialogue& one : progressionDialogues) {
        const size_t count = one.dialogueReferences.size();
        // An entry without dialogues is passed over, which also keeps the remainder below from
        // dividing by zero.
        if (count == 0 || !GameProgression::AreRequirementsMet(one.requirements)) continue;
        // There is no break, so a later entry that is met overwrites an earlier one. If none is
        // met, `dialogue` keeps its last value. The index is shared, hence the remainder: an index
        // of 2 left by a list of three gives 0 in a list of two.
        dialogue = one.dialogueReferences[progressionIndex % count];
        if (count > 1) progressionIndex = (progressionIndex + 1) % count;
    }
}

// Takes the outcome by value, so the routine has its own copy while it waits.
Routine AdventureHotspot::Perform(Outcome what) {
    switch (what.action) {
        case HotspotAction::None: break;
        case HotspotAction::Pickup: {
            BingoManager* card = BingoManager::Instance();
            if (!card || !Check(bool(what.pickup), "There is nothing to pick up in {0}", Owner().Path()))
                break;
            card->RevealItem(what.pickup);
            // Comes after the reveal, and only if there was a card and an item; otherwise the
            // thing stays in the room.
            Owner().SetActive(false);
            break;
        }
        case HotspotAction::LoadRoom: {
            House* house = House::Main();
            if (!house || !Check(bool(what.roomToLoad), "{0} leads into no room", Owner().Path())) break;
            if (auto* piece = Get<RoomPiece>()) piece->SetState("open");
            Sound::Play(*house, house->DoorSound());  // on the house, as the door is about to go
            AdventureCameraMovement* camera = AdventureCameraMovement::Main();
            // Relative to the present zoom: at 5, a value of -1 leads to 4. Zero leaves the camera
            // alone.
            if (camera && what.zoomAnimation != 0) camera->ZoomTo(camera->Zoom() + what.zoomAnimation);
            house->LoadRoom(*what.roomToLoad, what.spawnPoint, nullptr, what.loadingPreset);
            break;
        }
        case HotspotAction::LevelSelection:
            if (MenuManager* menus = MenuManager::Instance()) menus->Open(MenuId::LevelSelection);
            break;
        case HotspotAction::BattleTrigger:
            // The only outcome that is waited for; the others are just set off.
            if (Check(bool(what.battleTrigger), "{0} leads into no battle", Owner().Path()))
                co_await AwaitIfAny(what.battleTrigger->TriggerBattle());
            break;
    }
}

// Locked hotspots

Routine AdventureHotspot::ShowLocked() {
    const House* house = House::Main();
    const Ref<AdventureCharacter> character = AdventureCharacter::Main();
    if (character) character->WalkStop();
    // Lasts to the end of the routine, so it covers the sound, the dialogue and the walk back.
    const InputLock lock;
    SoundSourceBase* sound = house ? Sound::Play(*this, house->DoorLockedSound()) : nullptr;
    const SoundItem* rattle = sound ? sound->PlayingItem() : nullptr;
    // The dialogue starts halfway through the sound: after 0.5 seconds for a clip of 1 second, or
    // after 0.2 if the clip isn't known.
    if (sound) co_await Wait::ForSeconds(rattle && rattle->clip ? rattle->clip->Length() / 2 : 0.2);
    co_await AwaitIfAny(PlayDialogue(lockedDialogue, DialoguePlayer::Skip::Allowed, dialogueTop));
    if (lockedReturnTo && character)
        co_await AwaitIfAny(
            character->WalkTo(lockedReturnTo->transform.WorldPosition(), FaceDirection::None, true));
}

void AdventureHotspot::SaveLoaded(GameSave& save) {
    const ChapterRequirement* missing = FindMissing(save);
    // The dialogue of the requirement is only used if the chapter itself isn't locked. Otherwise
    // it is reset, so none is left over from an earlier save.
    lockedDialogue = missing && !missing->chapter->IsLocked() ? missing->lockedDialogue : DialogueReference();
    SetLocked(missing);
}

const AdventureHotspot::ChapterRequirement* AdventureHotspot::FindMissing(const GameSave& save) const {
    // The first unmet requirement in the list decides which dialogue is played, so their order
    // matters. Entries without a chapter are skipped.
    for (const ChapterRequirement& one : requiredChapters) {
        if (!one.chapter) continue;
        // Checked before the save, so a locked chapter blocks the thing whatever progress the save
        // holds.
        if (one.chapter->IsLocked()) return &one;
        if (one.requirement == Progress::Completed && !save.IsChapterCompleted(*one.chapter)) return &one;
        if (one.requirement == Progress::Unlocked && !save.IsChapterUnlocked(*one.chapter)) return &one;
    }
    return nullptr;
}

void AdventureHotspot::SetLocked(bool value) {
    isLocked = value;
    if (lockedPushTrigger) lockedPushTrigger->SetActive(value);
    UpdateInteractable();
}

void AdventureHotspot::UpdateInteractable() {
    const AdventureInputManager* input = AdventureInputManager::Main();
    // With showLabelWhenLocked a locked thing still looks usable, because using it plays the
    // locked dialogue. The visual also needs active input, so it goes off while the input is
    // locked.
    const bool isUsable = !isLocked || showLabelWhenLocked;
    if (interactableVisual) interactableVisual->SetActive(isUsable && input && input->IsInputActive());
    UpdateMark();
}

}  // namespace quib
