#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <optional>

#include "battle/flow/camera/Framing.h"
#include "battle/flow/camera/SmoothDamp.h"
#include "battle/grid/elements/AttackCamera.h"
#include "engine/basics/Rect.h"
#include "engine/objects/Object.h"
#include "input/camera/CameraMovement.h"
#include "input/camera/CameraRig.h"

namespace quib {

/// Moves the battle's camera. It looks straight down at the ground, in x and z; its zoom is half the visible
/// height, so smaller is closer. One movement runs, and one can wait behind it. What they show is up to the
/// code that adds them.
class GroundCamera : public Component, public IBattleCamera {
public:
    // Zooms are compared and smoothed by their logarithm, so that doubling always feels the same.
    static float ZoomLinearToExp(float size);
    static float ZoomExpToLinear(float value);
    static float ZoomWithExpDelta(float size, float delta);

    using Movement = std::shared_ptr<CameraMovement>;
    void AddCameraMovement(Movement movement, bool addToQueue) override;
    Movement Zoom(float zoom, float duration);
    /// Follows the point, but leaves it some room to move.
    void KeepPositionInCenter(glm::vec2 point);
    void TerminateMovement(bool completed, bool terminateWaiting);
    bool IsMoving() const { return current || waiting; }
    bool CanPlayerInterrupt() const { return !current || !current->playerCannotInterrupt; }

    float Size() const;
    glm::vec2 Place() const;
    /// The zoom that shows the whole field, or as much of it as possible.
    float SizeForWholeField() const { return whole ? whole->size : zoomSizeMax; }

    float zoomSizeMin = 7;   // the closest
    float zoomSizeMax = 30;  // the farthest
    float defaultPlayerZoom = 12;
    float freeOfDisplays = 0.3f;       // the share of the screen, in its middle, that displays never cover
    float gamepadNoFollowArea = 0.2f;  // the share of the screen, in its middle, where a hero isn't followed
    float gamepadFollowSmoothTime = 0.5f;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override { RunMovement(); }

    CameraView Now() const { return {Place(), Size()}; }
    /// Where it will rest. The same as `Now` if it doesn't move.
    CameraView Goal() const;
    float Aspect() const;
    void SetView(const CameraView& view);
    /// The nearest view that is allowed.
    CameraView Constrained(CameraView view) const;

    Ref<CameraRig> rig;
    Rect limits;                      // empty: none
    std::optional<CameraView> whole;  // shows the whole field; always allowed

private:
    void RunMovement();
    bool Step(const CameraMovement& movement);
    CameraView GoalOf(const CameraMovement& movement) const;

    Movement current, waiting;
    Movement lastFollowMovement;  // the last movement to follow a hero
    float height = 10;
    SmoothDamp<glm::vec2> moving;
    SmoothDamp<float> zooming;
    SmoothDamp<glm::vec2> following;
    glm::vec2 lastPlace{0};

    BOOST_DESCRIBE_CLASS(GroundCamera, (Component),
                         (zoomSizeMin, zoomSizeMax, defaultPlayerZoom, freeOfDisplays, gamepadNoFollowArea,
                          gamepadFollowSmoothTime),
                         (), ())
};

}  // namespace quib
