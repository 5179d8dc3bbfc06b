#include "adventure/hotspots/AdventureHotspot.h"

#include <glm/geometric.hpp>
#include <limits>

#include "adventure/Adventurer.h"
#include "adventure/depth/AdventureSortingReference.h"
#include "adventure/hotspots/AdventureHotspotProximity.h"
#include "adventure/hotspots/IHotspotReaction.h"
#include "adventure/input/AdventureInputManager.h"
#include "adventure/rooms/RoomPiece.h"
#include "core/collections/PooledList.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/physics/Collider.h"
#include "game/flow/DialoguePlayer.h"
#include "presentation/audio/Sound.h"
#include "presentation/effects/SpriteOutline.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(AdventureHotspot)

void AdventureHotspot::OnEnabled() {
    if (secondaryHotspot) SetSecondaryHotspot(*secondaryHotspot);
    if (!outline) outline = Owner().GetInChildren<SpriteOutline>(Include::All);
    if (!outline) return;
    outline->SetEnabled(false);
    outline->SetThicknessMultiplier(0);
    const Adventurer* adventurer = Adventurer::Main();
    if (!customOutlineStyle && adventurer)
        outline->SetStyle(roomToLoad ? adventurer->DoorOpenOutline() : adventurer->ObjectOutline());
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
    if (std::exchange(canBeSelected, value) != value) canBeSelectedChanged(this);
}

static bool IsLeading() {
    const AdventureInputManager* input = AdventureInputManager::Main();
    return input && input->IsLeading();
}

IInteractive* AdventureHotspot::ProxySelection() const {
    return IsLeading() ? primaryHotspot.Get() : nullptr;
}

void AdventureHotspot::OnSelected() {
    isSelected = true;
    ShowOutline(true);
    if (secondaryHotspot && IsLeading()) secondaryHotspot->ShowOutline(true);
}

void AdventureHotspot::OnDeselected() {
    isSelected = false;
    ShowOutline(false);
    if (secondaryHotspot) secondaryHotspot->ShowOutline(false);
}

void AdventureHotspot::ShowOutline(bool value) {
    const AdventureInputManager* input = AdventureInputManager::Main();
    if (!outline || !input) return;
    if (value) outline->SetEnabled(true);
    Animate::To(*outline, input->OutlineFadeTime(), "ThicknessMultiplier", value ? 1.0f : 0.0f)
        .OnComplete(this, &AdventureHotspot::OutlineFaded);
}

void AdventureHotspot::OutlineFaded() {
    if (outline->ThicknessMultiplier() == 0) outline->SetEnabled(false);
}

float AdventureHotspot::DistanceTo(glm::vec2 point) const {
    const auto* proximity = Owner().GetInChildren<AdventureHotspotProximity>();
    const Collider* area = proximity ? proximity->Get<Collider>() : nullptr;
    return area ? glm::distance(point, area->ClosestPointTo(point)) : std::numeric_limits<float>::infinity();
}

// Use

void AdventureHotspot::OnTap() {
    if (CanBeSelected()) Start(TapCoroutine(), activating);
}

void AdventureHotspot::OnInteract(bool secondary) {
    if (secondary) {
        if (secondaryHotspot) secondaryHotspot->OnInteract(false);
    } else if (CanBeSelected() && !activating.IsRunning()) {
        Start(TriggerAction(), activating);
    }
}

Routine AdventureHotspot::TapCoroutine() {
    const Adventurer* adventurer = Adventurer::Main();
    AdventureCharacter* character = adventurer ? adventurer->CurrentCharacter() : nullptr;
    const Object* place = WalkTo();
    if (character && place) {
        const glm::vec2 point = place->transform.WorldPosition();
        const RoutineHandle walk = character->WalkTo(point, FaceFrom(point), false, true, targetMarker);
        if (!co_await AwaitIfAny(walk)) co_return;  // the player has thought of something else
        const AdventureInputManager* input = AdventureInputManager::Main();
        if (input && input->Selected() != this) co_return;
    }
    co_await AwaitIfAny(TriggerAction());
}

/// Towards where it stands on the floor, and not where its picture has its middle.
FaceDirection AdventureHotspot::FaceFrom(glm::vec2 place) const {
    if (walkToFaceDirection != FaceDirection::None) return walkToFaceDirection;
    const Object& seen = outline ? outline->Owner() : Owner();
    const auto* reference = seen.Get<AdventureSortingReference>();
    const Object& standing = reference && reference->sortingReference ? *reference->sortingReference : seen;
    return GetFaceDirection(place, standing.transform.WorldPosition());
}

Routine AdventureHotspot::TriggerAction() {
    Sound::Play(*this, activationSound.Get());
    co_await AwaitIfAny(PlayDialogue(dialogue, DialoguePlayer::Skip::Refused, dialogueTop));
    for (IHotspotReaction* reaction : EnumeratePooledCopy(Owner().AllInChildren<IHotspotReaction>()))
        co_await AwaitIfAny(reaction->React(this));
    Adventurer* adventurer = Adventurer::Main();
    if (!roomToLoad || !adventurer) co_return;
    if (auto* piece = Get<RoomPiece>()) piece->SetState("open");
    adventurer->LoadRoom(*roomToLoad, spawnPoint, nullptr, loadingPreset);
}

}  // namespace quib
