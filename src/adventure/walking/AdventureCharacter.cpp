/*
 * Moves a character over the floor, either by a routine that tweens it from corner to corner of a
 * WalkRoute, or by one StickStep for each call. Both ways first end a walk in progress, and
 * IsWalking is true only for the routine. Both set faceAngle, from which Show picks the clip, and
 * currentFloorType, from which TriggerStepSound picks the sound. The marker instances wait under
 * the house while hidden. OnFrame selects the nearest thing in reach once the character has moved.
 */
#include "adventure/walking/AdventureCharacter.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

#include "adventure/house/IInteractive.h"
#include "adventure/rooms/Room.h"
#include "adventure/walking/Ground.h"
#include "adventure/walking/StickStep.h"
#include "adventure/walking/WalkRoute.h"
#include "core/math/Vectors.h"
#include "engine/animation/SpriteClip.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Copy.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scenes/Scenes.h"
#include "game/flow/GameManager.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(AdventureCharacter)

void AdventureCharacter::OnEnabled() {
    body = Get<Body>();
    animator = Get<SpriteAnimationPlayer>();
    if (!animator) animator = &Owner().Add<SpriteAnimationPlayer>();
    if (!proximityOrigin) proximityOrigin = &Owner();
    if (InputManager* input = InputManager::Main())
        WhileEnabled(input->OnCurrentInputTypeChanged, &AdventureCharacter::InputTypeChanged);
    if (GameManager* game = GameManager::Instance())
        WhileEnabled(game->OnUnloadingScene, &AdventureCharacter::KeepMarkerFrom);
    // Show reads faceAngle and uses the animator, so both have to be set before it.
    faceAngle = FaceDirectionToAngle(FaceDirection::Down);
    Show(idleAnimation, 1);
    ShowExclamationMark(false);
}

void AdventureCharacter::OnDisabled() {
    Animate::Stop(Owner(), "position");
}

AdventureCharacter* AdventureCharacter::Main() {
    const House* house = House::Main();
    return house ? dynamic_cast<AdventureCharacter*>(house->Walker()) : nullptr;
}

glm::vec2 AdventureCharacter::Place() const {
    return Owner().transform.WorldPosition();
}

const WalkAngles& AdventureCharacter::CurrentWalkAngles() {
    const House* house = House::Main();
    const Room* room = house ? house->CurrentRoomInstance() : nullptr;
    return GetWalkAngles(room && room->PerspectiveTiltLeft());
}

// Walking to a target

static HouseInput* PlayerInput() {
    const House* house = House::Main();
    return house ? house->PlayerInput() : nullptr;
}

static bool IsInputLocked() {
    const HouseInput* input = PlayerInput();
    return input && input->LockAdventureInput();
}

RoutineHandle AdventureCharacter::WalkTo(glm::vec2 point, FaceDirection faceDirection, bool forceWalk,
                                         bool checkGround, CustomTargetMarker marker) {
    if (IsInputLocked() && !forceWalk) return {};
    // Has to be read before StopWalk, after which IsWalking is false.
    const bool wasWalking = IsWalking();
    StopWalk();
    const HouseInput* input = PlayerInput();
    if (!marker.markerTemplate && input) marker.markerTemplate = input->WalkTargetMarker();
    return Start(WalkCoroutine(point, wasWalking, faceDirection, checkGround, marker), walk);
}

Routine AdventureCharacter::WalkCoroutine(glm::vec2 point, bool wasWalking, FaceDirection faceDirection,
                                          bool checkGround, CustomTargetMarker marker) {
    // With the default values, a target 6 units away is run to at 4 units per second; one exactly
    // 5 away is still walked to at 2.
    const float speed = glm::distance(Place(), point) > runMinDistance ? runSpeed : walkSpeed;
    // A new target during a run doesn't slow it down: with 3 units to go, walkSpeed 2 loses
    // against the current 4. After standing or a stick, the old currentSpeed is ignored.
    currentSpeed = wasWalking ? std::max(speed, currentSpeed) : speed;
    const WalkRoute route(Place(), point, checkGround, CurrentWalkAngles());
    if (route.Problem().empty()) {
        ShowMarker(marker, point, Ground::GetGround(point).floor);
        for (glm::vec2 corner : route.Corners())
            co_await AwaitIfAny(WalkStraightTo(corner));
        // Set before EndWalk, whose idle clip depends on it.
        if (faceDirection != FaceDirection::None) faceAngle = FaceDirectionToAngle(faceDirection);
    } else {
        LogWarning("{0} on {1}", route.Problem(), Owner().Name());
    }
    // Needed without a route as well: WalkTo has stopped the previous walk but left its walk clip
    // and marker showing.
    EndWalk();
}

Routine AdventureCharacter::WalkStraightTo(glm::vec2 target) {
    const glm::vec2 way = target - Place();
    const float duration = glm::length(way) / currentSpeed;
    if (!(duration > 0)) co_return;
    AnimateWalk(way, currentSpeed);
    // Linear easing keeps to currentSpeed for the whole stretch: 6 units at 4 per second take 1.5
    // seconds.
    currentTween = Animate::To(Owner(), duration, "position", XY(target, 0)).Ease(Easing::Linear);
    while (!currentTween.HasEnded()) {
        // Where no floor is found, the type of the last one stays, so steps keep their sound.
        if (const Collider* ground = Ground::GetGround(Place()).floor) UpdateFloorType(*ground);
        co_await NextFrame();
    }
}

/// Leaves the animation and the marker as they are.
void AdventureCharacter::StopWalk() {
    // The tween is held apart from the routine, so both are stopped; otherwise it could go on
    // moving the character to the old corner.
    walk.Stop();
    currentTween.Stop();
    currentTween = {};
}

// A stopped routine never reaches its own EndWalk, so it is called here. Walk doesn't return to
// the idle clip either, so a stick's walk needs this call at its end.
void AdventureCharacter::WalkStop(bool forceStop) {
    if (IsInputLocked() && !forceStop) return;
    StopWalk();
    EndWalk();
}

void AdventureCharacter::EndWalk() {
    Show(idleAnimation, 1);
    HideMarker();
}

// Walking with a stick

void AdventureCharacter::Walk(glm::vec2 direction, bool run, bool forceWalk) {
    if (IsInputLocked() && !forceWalk) return;
    // Only a walk to a target has a marker, and StopWalk would make this test false.
    if (IsWalking()) HideMarker();
    StopWalk();
    const float speed = run ? runSpeed : walkSpeed;
    direction = Normalized(direction);
    const auto step = StickStep::Find(Place(), direction, speed * World::Current().time.Delta());
    if (!step) return;
    // Takes the stick's direction rather than that of the step, so the character faces where it is
    // steered even while it slides along an edge.
    AnimateWalk(direction, speed);
    UpdateFloorType(*step->floor);
    Transform& transform = Owner().transform;
    transform.SetWorldPosition(XY(step->place, transform.WorldPosition().z));
}

// Look and sound

void AdventureCharacter::SetFaceAngle(float value) {
    faceAngle = value;
    if (!IsWalking()) Show(idleAnimation, 1);
}

void AdventureCharacter::AnimateWalk(glm::vec2 difference, float speed) {
    // Compares the squared length, so the limit is 0.01 units. Anything shorter keeps the old
    // angle, since atan2 of two zeros would turn the character right.
    if (glm::dot(difference, difference) > 1e-4f) faceAngle = std::atan2(difference.y, difference.x);
    // If the clips were made for 2 units per second, running at 4 plays them twice as fast.
    Show(walkAnimation, speed / walkUnitsPerSecond);
}

/// Resumes at the same time of the new clip, so that the feet stay in step when the direction changes.
void AdventureCharacter::Show(const EightWayAnimation& animation, float speed) {
    float flipX = 1;
    const Ref<SpriteClip>& clip = animation.Choose(faceAngle, flipX);
    if (!animator->IsPlaying(clip)) animator->Play(clip, {.speed = speed, .loop = true, .resume = true});
    if (!flipContainer) return;
    Transform& picture = flipContainer->transform;
    picture.SetLocalScale(WithX(picture.LocalScale(), flipX));
}

Routine AdventureCharacter::PlayAnimation(EightWayAnimation animation) {
    float flipX = 1;
    const Ref<SpriteClip> clip = animation.Choose(faceAngle, flipX);
    if (!clip) co_return;
    if (flipContainer)
        flipContainer->transform.SetLocalScale(WithX(flipContainer->transform.LocalScale(), flipX));
    co_await AwaitIfAny(animator->PlayCoroutine(clip));
    if (animator) Show(idleAnimation, 1);  // his room may have been left
}

void AdventureCharacter::ShowExclamationMark(bool value) {
    if (exclamationMark) exclamationMark->SetActive(value);
}

void AdventureCharacter::UpdateFloorType(const Collider& ground) {
    const auto* floor = ground.Get<AdventureFloor>();
    currentFloorType = floor ? floor->type : AdventureFloor::FloorType::Default;
}

void AdventureCharacter::TriggerStepSound() {
    const auto own = std::ranges::find(steps, currentFloorType, &StepSounds::type);
    if (own != steps.end()) Sound::Play(*this, own->steps.Get());
    // Emptied whether or not it is played, so an expired sound can't come with a later step. One
    // queued at 10 with a timeout of 1 still plays at 11.
    const Ref<SoundDef> queued = std::exchange(stepTriggeredSound, nullptr);
    if (queued && World::Current().time.Exact(Clock::Scaled) <= stepTriggerExpiration)
        Sound::Play(*this, queued.Get());
}

void AdventureCharacter::QueueStepTriggeredSound(SoundDef* sound, float timeout) {
    stepTriggeredSound = sound;
    stepTriggerExpiration = World::Current().time.Exact(Clock::Scaled) + timeout;
}

// The marker at its target

void AdventureCharacter::ShowMarker(const CustomTargetMarker& marker, glm::vec2 point,
                                    const Collider* ground) {
    House* house = House::Main();
    if (!marker.markerTemplate || !house) return;
    HideMarker();
    auto known = std::ranges::find(markerInstances, marker.markerTemplate,
                                   &std::pair<Ref<Object>, Ref<Object>>::first);
    // One instance is kept for each template. If it has been destroyed, its Ref is null and a
    // fresh copy replaces the entry.
    if (known == markerInstances.end() || !known->second) {
        if (known != markerInstances.end()) markerInstances.erase(known);
        Object& made = Copy(*marker.markerTemplate, &house->Owner());
        known = markerInstances.insert(markerInstances.end(), {marker.markerTemplate, &made});
    }
    currentTargetMarker = known->second;
    Object& shown = *currentTargetMarker;
    if (Room* room = ground ? ground->Owner().GetInParents<Room>() : nullptr) shown.SetParent(&room->Owner());
    const glm::vec2 place = marker.position ? glm::vec2(marker.position->transform.WorldPosition()) : point;
    shown.transform.SetWorldPosition(XY(place, 0));
    shown.SetActive(false);  // restarts its animation
    shown.SetActive(true);
}

void AdventureCharacter::HideMarker() {
    if (!currentTargetMarker) return;
    currentTargetMarker->SetActive(false);
    // Back to the parent it was copied under, so that it doesn't depend on the target's room until
    // the next walk.
    if (House* house = House::Main()) currentTargetMarker->SetParent(&house->Owner());
    currentTargetMarker = nullptr;
}

// A marker shown in a room belongs to that room's scene and would go with it. It is detached in
// place and moved to the house's scene, and stays visible.
void AdventureCharacter::KeepMarkerFrom(engine::Scene& scene) {
    const House* house = House::Main();
    if (!currentTargetMarker || currentTargetMarker->HomeScene() != &scene || !house) return;
    currentTargetMarker->SetParent(nullptr, KeepPlace::InWorld);
    World::Current().scenes.Move(*currentTargetMarker, *house->Owner().HomeScene());
}

// Things within reach

void AdventureCharacter::RegisterProximate(IInteractive& object) {
    if (proximity.Add(object)) UpateProximity();
}

void AdventureCharacter::RemoveProximate(IInteractive& object) {
    if (proximity.Remove(object)) UpateProximity();
}

void AdventureCharacter::UpateProximity() {
    HouseInput* input = PlayerInput();
    if (!input || input->LockAdventureInput() || !input->IsSteering()) return;
    IInteractive* nearest = proximity.FindNearest(proximityOrigin->transform.WorldPosition());
    if (!nearest) return;
    IInteractive* proxy = nearest->ProxySelection();
    input->SetSelected(proxy ? proxy : nearest);
}

void AdventureCharacter::OnFrame() {
    if (proximity.IsEmpty()) return;
    const glm::vec3 place = Owner().transform.WorldPosition();
    const glm::vec3 moved = place - lastProximityUpdatePosition;
    // The limit is 0.00001 units. The stored position changes only after an update, so very slow
    // movement adds up until it passes the limit.
    if (glm::dot(moved, moved) < 1e-10f) return;
    UpateProximity();
    lastProximityUpdatePosition = place;
}

// Colliders

bool AdventureCharacter::IsWalkCollider(const Collider& collider) const {
    return &collider.Owner() == &Owner();
}

bool AdventureCharacter::IsActivationCollider(const Collider& collider) const {
    // Matched through the body, so the trigger may sit on a child object, unlike the walk
    // collider.
    return collider.isTrigger && collider.AttachedBody() && &collider.AttachedBody()->Owner() == &Owner();
}

bool AdventureCharacter::DisableCollisions() const {
    return body && !body->IsSimulated();
}

void AdventureCharacter::SetDisableCollisions(bool value) {
    if (body) body->SetSimulated(!value);
}

}  // namespace quib
