#pragma once

#include <glm/vec3.hpp>
#include <utility>
#include <vector>

#include "adventure/house/FaceDirection.h"
#include "adventure/house/House.h"
#include "adventure/walking/AdventureFloor.h"
#include "adventure/walking/EightWayAnimation.h"
#include "adventure/walking/NearbyObjects.h"
#include "adventure/walking/StepSounds.h"
#include "adventure/walking/WalkAngles.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "input/InputManager.h"
#include "tween/Tween.h"

namespace engine {
class Body;
class Collider;
class Object;
class Scene;
}  // namespace engine

namespace quib {

class SpriteAnimationPlayer;

/// Somebody who walks through the house. Finds its own way to a tapped point or for a script:
///
///     co_await character.WalkTo(door, FaceDirection::Up);
///
/// With a stick it is moved frame by frame. While input is locked it does neither, unless forced.
class AdventureCharacter : public HouseWalker {
public:
    /// The player's character, or null.
    static AdventureCharacter* Main();

    /// Replaces the usual mark at the target.
    struct CustomTargetMarker {
        Ref<Object> markerTemplate;
        Ref<Object> position;  // null: the target

        BOOST_DESCRIBE_CLASS(CustomTargetMarker, (), (markerTemplate, position), (), ())
    };

    /// Null if refused. Ends the previous walk. If there is no path, the routine ends at once.
    RoutineHandle WalkTo(glm::vec2 point, FaceDirection faceDirection = FaceDirection::None,
                         bool forceWalk = false, bool checkGround = true, CustomTargetMarker marker = {});
    /// Moves it for one frame.
    void Walk(glm::vec2 direction, bool run, bool forceWalk = false);
    void WalkStop(bool forceStop = false);
    /// Whether it walks to a target by itself, rather than with a stick.
    bool IsWalking() const { return walk.IsRunning(); }

    /// In radians; see FaceDirection.h.
    float FaceAngle() const { return faceAngle; }
    void SetFaceAngle(float value) override;
    /// Plays it once, in the direction the character faces.
    Routine PlayAnimation(EightWayAnimation animation);
    /// The angles of the current room.
    static const WalkAngles& CurrentWalkAngles();

    AdventureFloor::FloorType CurrentFloorType() const { return currentFloorType; }
    /// Plays the step sound for the current floor, if there is one. Clips call it through
    /// AdventureAnimationEvents.
    void TriggerStepSound();
    /// Plays the sound with the next step, unless that comes later than `timeout` seconds. Replaces a queued
    /// sound.
    void QueueStepTriggeredSound(SoundDef* sound, float timeout);

    // Things within reach. With a stick or keys the nearest one is selected.
    void RegisterProximate(IInteractive& object);
    void RemoveProximate(IInteractive& object);
    void UpateProximity();

    /// Whether it is the collider the character stands with.
    bool IsWalkCollider(const Collider& collider) const override;
    /// Whether it is the trigger the character reaches out with.
    bool IsActivationCollider(const Collider& collider) const;
    /// Whether the character is out of the physics world for now.
    bool DisableCollisions() const;
    void SetDisableCollisions(bool value);

    const Object* CameraTarget() const override { return cameraTarget.Get(); }
    void ShowExclamationMark(bool value);

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Routine WalkCoroutine(glm::vec2 point, bool wasWalking, FaceDirection faceDirection, bool checkGround,
                          CustomTargetMarker marker);
    Routine WalkStraightTo(glm::vec2 target);
    void StopWalk();
    void EndWalk();

    void ShowMarker(const CustomTargetMarker& marker, glm::vec2 point, const Collider* ground);
    void HideMarker();
    void KeepMarkerFrom(engine::Scene& scene);

    void AnimateWalk(glm::vec2 difference, float speed);
    void Show(const EightWayAnimation& animation, float speed);
    void UpdateFloorType(const Collider& ground);
    void InputTypeChanged(InputType, InputType) { UpateProximity(); }

    glm::vec2 Place() const;

    float walkSpeed = 2;          // units per second
    float runSpeed = 4;           // units per second
    float runMinDistance = 5;     // runs to targets farther away than this
    Ref<Object> proximityOrigin;  // where distances to things are measured from; null: its own position
    Ref<Object> cameraTarget;     // null: the character itself
    Ref<Object> flipContainer;    // holds the picture; mirrored when the character faces left
    EightWayAnimation idleAnimation;
    EightWayAnimation walkAnimation;
    float walkUnitsPerSecond = 1;  // the speed for which the walk clips were made
    Ref<Object> exclamationMark;
    std::vector<StepSounds> steps;

    float faceAngle = 0;
    AdventureFloor::FloorType currentFloorType = AdventureFloor::FloorType::Default;
    RoutineHandle walk;
    float currentSpeed = 0;  // of the walk to a target
    Tween currentTween;      // of the current stretch of the walk
    Ref<Object> currentTargetMarker;
    std::vector<std::pair<Ref<Object>, Ref<Object>>> markerInstances;  // marker template and its instance
    NearbyObjects proximity;
    glm::vec3 lastProximityUpdatePosition{0};
    Ref<SoundDef> stepTriggeredSound;
    double stepTriggerExpiration = 0;
    Ref<Body> body;
    Ref<SpriteAnimationPlayer> animator;

    BOOST_DESCRIBE_CLASS(AdventureCharacter, (HouseWalker), (), (),
                         (walkSpeed, runSpeed, runMinDistance, proximityOrigin, cameraTarget, flipContainer,
                          idleAnimation, walkAnimation, walkUnitsPerSecond, exclamationMark, steps))
};

}  // namespace quib
