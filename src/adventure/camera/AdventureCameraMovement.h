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

/// Lets the camera of the adventure follow the player's character, on a soft spring, within the room. Stands
/// beside the rig of the adventure:
///
///     CameraManager::Main()->GetController<AdventureCameraMovement>()
class AdventureCameraMovement : public Component, public DialogueCamera {
public:
    static constexpr int order = 10;  // all who walk have walked

    /// The one on the current rig, or none.
    static AdventureCameraMovement* Main();

    /// Whether it has arrived there, or given way to another one.
    using OnReached = Listener<void, bool>;

    /// None gives the camera back. The listener for the one before hears that it was replaced.
    void SetCustomTarget(IAdventureCameraOverrideTarget* target,
                         const std::optional<OnReached>& onReached = {});
    void LookBack(float) override { SetCustomTarget(nullptr); }
    /// The thing that the player's character is at, and the character, as soon as the camera has arrived.
    std::vector<Rect> Subjects() const override;
    IAdventureCameraOverrideTarget* OverrideTarget() const { return overrideTarget.Get(); }
    void SetOverrideTarget(IAdventureCameraOverrideTarget* value);
    /// Until it is there, or something else has the camera.
    Routine MoveToTarget(Ref<IAdventureCameraOverrideTarget> target);

    // How close it is, as the size of the camera. All of these do nothing while something else has the
    // camera.

    float Zoom() const { return orthoSize; }
    void ZoomTo(float zoom, bool immediate = false);
    /// Zooms by this many doublings, at once.
    void DirectZoom(float delta);
    /// How much closer two fingers have come to each other: 2 is half as far apart.
    void CameraZoom(float ratio);

    /// Without a way.
    void SnapToTarget();

    void RegisterWeight(IAdventureCameraWeight& weight);
    void RemoveWeight(IAdventureCameraWeight& weight);

    /// What may be seen of the room; of no size if there are no limits.
    Rect CurrentLimits() const;
    /// Where the camera has to be for it to see nothing else. A room that is smaller is in the middle.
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
    float LookUp() const;
    View WeightedTarget() const;
    View CurrentTarget() const;
    float LargestInRoom() const;
    glm::vec2 Limited(glm::vec2 position) const;
    void Place(glm::vec2 position) const;
    void SetSize(float size) const;
    void TellReached(bool arrived);
    bool HasReached(const View& target) const;

    SpringImplicitVector2 movementSpring;
    SpringImplicitFloat zoomSpring;  // of the zoom's doublings
    float defaultZoom = 5.4f;
    Range zoomRange{3, 5.4f};
    float besideRoom = 0;  // how far you may see out of it on each side, where that shows more of its height
    float looksUp = 0;     // at most, in halves of the screen, where not all of the room's height is seen

    Ref<IAdventureCameraOverrideTarget> overrideTarget;
    std::optional<OnReached> onReached;
    std::vector<Ref<IAdventureCameraWeight>> weights;
    SpringImplicitVector2 currentMovementSpring;
    SpringImplicitFloat currentZoomSpring;
    Ref<CameraRig> rig;
    float cameraZ = 0;
    float orthoSize = 5;  // as the player wants it, before weights

    BOOST_DESCRIBE_CLASS(AdventureCameraMovement, (Component), (), (),
                         (movementSpring, zoomSpring, defaultZoom, zoomRange, besideRoom, looksUp))
};

}  // namespace quib
