#pragma once

#include <optional>
#include <vector>

#include "adventure/camera/IAdventureCameraOverrideTarget.h"
#include "adventure/camera/IAdventureCameraWeight.h"
#include "core/math/Range.h"
#include "engine/basics/Rect.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "game/flow/DialogueCamera.h"
#include "input/camera/CameraRig.h"

namespace quib {

/// Makes the camera follow the player's character on a soft spring, within the limits of the room. Attach it
/// beside the adventure's camera rig:
///
///     CameraManager::Main()->GetController<AdventureCameraMovement>()
class AdventureCameraMovement : public Component, public DialogueCamera {
public:
    static constexpr int order = 10;  // after everybody has walked

    /// The one on the current rig, or null.
    static AdventureCameraMovement* Main();

    /// True on arrival, false if another target took over first.
    using OnReached = Listener<void, bool>;

    /// Null returns the camera to the character. The previous listener is told that it was replaced.
    void SetCustomTarget(IAdventureCameraOverrideTarget* target,
                         const std::optional<OnReached>& onReached = {});
    void EndLookAt(float) override { SetCustomTarget(nullptr); }
    IAdventureCameraOverrideTarget* OverrideTarget() const { return overrideTarget.Get(); }
    void SetOverrideTarget(IAdventureCameraOverrideTarget* value);
    /// Waits until the camera arrives or another target takes over.
    Routine MoveToTarget(Ref<IAdventureCameraOverrideTarget> target);

    // The camera's orthographic size. Zooming does nothing while an override target is set.

    float Zoom() const { return orthoSize; }
    void ZoomTo(float zoom, bool immediate = false);
    /// Zooms at once. In doublings of the size.
    void DirectZoom(float delta);
    /// Pinch zoom: the previous distance between two fingers divided by the current one.
    void CameraZoom(float ratio);

    /// Jumps there at once.
    void SnapToTarget();

    void RegisterWeight(IAdventureCameraWeight& weight);
    void RemoveWeight(IAdventureCameraWeight& weight);

    /// The visible part of the room; of size 0 if there are no limits.
    Rect CurrentLimits() const;
    /// Moves a camera position so that the view stays within the limits. A room smaller than the view is
    /// centred.
    static glm::vec2 ApplyLimits(glm::vec2 position, const Rect& limits, float size, float aspect);

protected:
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    struct View {
        glm::vec2 position;
        float zoom;
    };

    glm::vec2 Target() const;
    View GetWeightedTarget() const;
    View CurrentTarget() const;
    glm::vec2 Limited(glm::vec2 position) const;
    void Place(glm::vec2 position) const;
    void SetSize(float size) const;
    void NotifyReached(bool arrived);
    bool HasReached(const View& target) const;

    SpringImplicitVector2 movementSpring;
    SpringImplicitFloat zoomSpring;  // in doublings of the size
    float defaultZoom = 5.4f;
    Range zoomRange{3, 5.4f};

    Ref<IAdventureCameraOverrideTarget> overrideTarget;
    std::optional<OnReached> onReached;
    std::vector<Ref<IAdventureCameraWeight>> weights;
    SpringImplicitVector2 currentMovementSpring;
    SpringImplicitFloat currentZoomSpring;
    Ref<CameraRig> rig;
    float cameraZ = 0;
    float orthoSize = 5;  // the zoom the player chose, before weights

    BOOST_DESCRIBE_CLASS(AdventureCameraMovement, (Component), (), (),
                         (movementSpring, zoomSpring, defaultZoom, zoomRange))
};

}  // namespace quib
