/*
 * Shows and hides a room by counting the reasons for it to be visible: a count that rises from 0
 * starts the transition in, one that falls to 0 the transition out. The house's OnRoomChanged
 * supplies one of these reasons, MarkVisible and ClearVisible serve others. The room also
 * registers itself with its RoomAsset while it is enabled, and sets up the camera when the player
 * arrives.
 */
#include "adventure/rooms/Room.h"

#include "adventure/camera/AdventureCameraMovement.h"
#include "adventure/house/House.h"
#include "adventure/rooms/SpawnPoint.h"
#include "core/math/Vectors.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/AuthoredCall.h"
#include "game/flow/GameManager.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(Room)
REGISTER_CALL(Room, ChangeYPosition)

void Room::Complete(Object& visuals, SpawnPoint* start, const CameraLimits& limits) {
    if (!visualsContainer) visualsContainer = &visuals;
    if (!spawnPoint) spawnPoint = start;
    if (!cameraLimits) cameraLimits = limits;
}

void Room::OnCreated() {
    // This reason is never taken back, so the count can't fall to 0 through balanced calls.
    if (alwaysVisible) visibleCount = 1;
    // Slide returns to this height, so it must be read before a transition moves the container.
    // Complete has to supply a missing container before this runs.
    if (visualsContainer) initialYPosition = visualsContainer->transform.LocalPosition().y;
}

void Room::OnEnabled() {
    if (!Check(bool(roomAsset), "Room: No room asset set")) return SetEnabled(false);
    const Object* other = roomAsset->RoomInstance();
    // If another instance holds the asset, this room reports it and works on unregistered.
    // LeaveAsset compares the owner, so it won't remove the other's entry later.
    if (Check(!other || other == &Owner(), "Room '{0}': Room asset already has an instance assigned",
              Owner().Name()))
        roomAsset->SetRoomInstance(&Owner());
    if (House* house = House::Main()) {
        WhileEnabled(house->OnRoomChanged, &Room::CurrentRoomChanged);
        // The room may have changed before this one subscribed, so it catches up with the present
        // state.
        if (Room* current = house->CurrentRoomInstance()) CurrentRoomChanged(current);
    }
    if (GameManager* game = GameManager::Instance())
        WhileEnabled(game->OnUnloadingScene, &Room::SceneUnloading);
}

void Room::OnDisabled() {
    LeaveAsset();
}

void Room::SceneUnloading(engine::Scene& scene) {
    // The event comes for each scene, and rooms of other scenes have to stay registered.
    if (Owner().HomeScene() == &scene) LeaveAsset();
}

void Room::LeaveAsset() {
    if (roomAsset && roomAsset->RoomInstance() == &Owner()) roomAsset->SetRoomInstance(nullptr);
}

ISpawnPoint* Room::DefaultSpawnPoint() const {
    return spawnPoint.Get();
}

// Visibility

void Room::CurrentRoomChanged(Room* current) {
    const bool wasCurrentRoom = std::exchange(isCurrentRoom, current == this);
    // The first notice sets the starting state without animation or sound, whatever the count has
    // been through before. A room that is `alwaysVisible` and current then has a count of 2; when
    // the player leaves, it drops to 1 and the room stays.
    if (!std::exchange(currentRoomSetOnce, true)) {
        if (isCurrentRoom) ++visibleCount;
        return visibleCount > 0 ? MakeVisible(true) : MakeInvisible(true);
    }
    // A repeated notice about the same room changes nothing, which keeps the count balanced.
    if (isCurrentRoom && !wasCurrentRoom) MarkVisible(false);
    if (!isCurrentRoom && wasCurrentRoom) ClearVisible(false);
}

void Room::MarkVisible(bool immediate) {
    if (++visibleCount == 1) MakeVisible(immediate);
}

void Room::ClearVisible(bool immediate) {
    if (!Check(visibleCount > 0, "Room '{0}' is hidden more often than it was shown", Owner().Name())) return;
    if (--visibleCount == 0) MakeInvisible(immediate);
}

// Transitions

void Room::MakeVisible(bool immediate) {
    if (!visualsContainer) return;
    // Also tells MoveEnded that a transition to hidden, if one was running, no longer counts.
    isHiding = false;
    visualsContainer->SetActive(true);
    if (HasAny(transition, TransitionType::Move)) Slide(initialYPosition, EasingDirection::Out, immediate);
    if (HasAny(transition, TransitionType::Color)) FadeOverlays(0, EasingDirection::Out, immediate);
    const House* house = House::Main();
    if (!immediate && house) Sound::Play(*this, house->RoomAppearSound());
}

void Room::MakeInvisible(bool immediate) {
    if (!visualsContainer) return;
    isHiding = true;
    if (HasAny(transition, TransitionType::Move))
        Slide(initialYPosition - moveOffset, EasingDirection::In, immediate);
    if (HasAny(transition, TransitionType::Color)) FadeOverlays(1, EasingDirection::In, immediate);
    // With a transition the container must stay active until the animation is over; MoveEnded
    // switches it off then.
    if (immediate || transition == TransitionType::Immediate) visualsContainer->SetActive(false);
    const House* house = House::Main();
    if (!immediate && house) Sound::Play(*this, house->RoomDisappearSound());
}

void Room::Slide(float y, EasingDirection direction, bool immediate) {
    const glm::vec3 place = WithY(visualsContainer->transform.LocalPosition(), y);
    if (immediate) {
        // A slide still running would overwrite the position set here.
        Animate::Stop(*visualsContainer, "localPosition");
        visualsContainer->transform.SetLocalPosition(place);
    } else {
        Animate::To(*visualsContainer, moveDuration, "localPosition", place)
            .Ease(moveEasing, direction)
            .OnComplete(this, &Room::MoveEnded);
    }
}

/// Overlays that exist only for this fade use the house's transition material.
void Room::FadeOverlays(float alpha, EasingDirection direction, bool immediate) {
    const House* house = House::Main();
    const Material* overlay = house ? house->RoomTransitionMaterial() : nullptr;
    if (!overlay) return;
    Color color = fadeColor;
    color.a = alpha;
    for (SpriteRenderer* sprite : visualsContainer->AllInChildren<SpriteRenderer>(Include::All)) {
        // The shared material is the mark of an overlay; sprites with another one keep their
        // colour. An alpha of 0 reveals the room, 1 covers it.
        if (sprite->material != overlay) continue;
        if (immediate) {
            Animate::Stop(*sprite, "color");
            sprite->color = color;
        } else {
            Animate::To(*sprite, moveDuration, "color", color)
                .Ease(colorEasing, direction)
                .OnComplete(this, &Room::MoveEnded);
        }
    }
}

void Room::MoveEnded(const TweenEventArgs& args) {
    // A tween that was stopped or replaced doesn't count, nor does one that ends after the room
    // has begun to appear again. Move and colour last equally long, so either may be the one to
    // switch the container off.
    if (isHiding && args.completedBy == TweenCompletedBy::Complete) visualsContainer->SetActive(false);
}

// The camera

void Room::StartInRoom() {
    if (DialoguePlayer* dialogues = DialoguePlayer::Main()) dialogues->SetCostumes(costumes);
    AdventureCameraMovement* camera = AdventureCameraMovement::Main();
    if (!camera) return;
    // With a `defaultZoom` of 5 and a `zoomAnimation` of 1 the camera starts at 4 and then zooms
    // to 5.
    if (defaultZoom > 0) camera->ZoomTo(defaultZoom - zoomAnimation, true);
    camera->SnapToTarget();
    if (defaultZoom > 0 && zoomAnimation != 0) camera->ZoomTo(defaultZoom);
}

Rect Room::GetCameraLimits() const {
    if (!cameraLimits) return {};
    const glm::vec2 center = (cameraCenter ? *cameraCenter : Owner()).transform.WorldPosition();
    const CameraLimits& limits = *cameraLimits;
    // The limits are distances from the centre. RoomBuilder sets just right and bottom, so a room
    // of 20 by 10 at the origin gives the corner (0, -10) and the size (20, 10).
    return {center - glm::vec2(limits.left, limits.bottom),
            {limits.left + limits.right, limits.top + limits.bottom}};
}

void Room::ChangeYPosition(float newY) {
    Transform& place = Owner().transform;
    place.SetWorldPosition(WithY(place.WorldPosition(), newY));
}

}  // namespace quib
