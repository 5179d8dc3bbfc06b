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

/// Somebody who walks through the house. To a tap or at the wish of a script it finds its own way:
///
///     co_await character.WalkTo(door, FaceDirection::Up);
///
/// With a stick it is led frame by frame. While the adventure's input is locked it does neither, unless it is
/// forced.
class AdventureCharacter : public HouseWalker {
public:
    /// The player's, or none.
    static AdventureCharacter* Main();

    /// What shows where it walks to, in place of the usual mark.
    struct CustomTargetMarker {
        Ref<Object> markerTemplate;
        Ref<Object> position;  // none: where it walks to

        BOOST_DESCRIBE_CLASS(CustomTargetMarker, (), (markerTemplate, position), (), ())
    };

    /// None if it is refused. A new walk ends the one before. One that leads nowhere ends at once.
    RoutineHandle WalkTo(glm::vec2 point, FaceDirection faceDirection = FaceDirection::None,
                         bool forceWalk = false, bool checkGround = true, CustomTargetMarker marker = {});
    /// For one frame.
    void Walk(glm::vec2 direction, bool run, bool forceWalk = false);
    void WalkStop(bool forceStop = false);
    /// Whether it walks by itself, not led by a stick.
    bool IsWalking() const { return walk.IsRunning(); }

    /// In radians; see FaceDirection.h.
    float FaceAngle() const { return faceAngle; }
    void SetFaceAngle(float value) override;
    /// Once, for the side to which it looks.
    Routine PlayAnimation(EightWayAnimation animation);
    /// The angles of the room the player is in.
    static const WalkAngles& CurrentWalkAngles();

    AdventureFloor::FloorType CurrentFloorType() const { return currentFloorType; }
    /// The sound of a foot on this floor; without one for it, none. Clips call it through
    /// AdventureAnimationEvents.
    void TriggerStepSound();
    /// Comes with the next step, in place of one that waits already. Not if that takes longer than so many
    /// seconds.
    void QueueStepTriggeredSound(SoundDef* sound, float timeout);

    // What is in reach. With a stick or keys the nearest one is selected.
    void RegisterProximate(IInteractive& object);
    void RemoveProximate(IInteractive& object);
    void UpateProximity();

    /// It stands there with its own object.
    bool IsWalkCollider(const Collider& collider) const override;
    /// It finds what it could use with this one.
    bool IsActivationCollider(const Collider& collider) const;
    /// It is not in the world of colliders for now.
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
    void InputTypeChanged(InputType from, InputType to);

    glm::vec2 Place() const;

    float walkSpeed = 2;          // units a second
    float runSpeed = 4;           // likewise
    float runMinDistance = 5;     // to farther points it runs
    Ref<Object> proximityOrigin;  // from where it reaches for things; none: where it stands
    Ref<Object> cameraTarget;     // what the camera follows; none: itself
    Ref<Object> flipContainer;    // its picture, which is mirrored when it looks to the left
    EightWayAnimation idleAnimation;
    EightWayAnimation walkAnimation;
    float walkUnitsPerSecond = 1;  // with which the clips of walking play as they were made
    Ref<Object> exclamationMark;
    std::vector<StepSounds> steps;

    float faceAngle = 0;
    AdventureFloor::FloorType currentFloorType = AdventureFloor::FloorType::Default;
    RoutineHandle walk;
    float currentSpeed = 0;  // of the walk
    Tween currentTween;      // of its present piece
    Ref<Object> currentTargetMarker;
    std::vector<std::pair<Ref<Object>, Ref<Object>>> markerInstances;  // by their templates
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
