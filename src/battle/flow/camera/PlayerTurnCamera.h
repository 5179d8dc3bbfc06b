#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "core/data/Flags.h"
#include "game/catalog/InputType.h"

namespace engine {
struct Finger;
}

namespace quib {

class PlannedMove;
class PlayerElement;

/// While the player plans, shows both heroes, until he selects one who is out of view. He can also move the
/// camera himself, as far as a lesson allows. Belongs on the object of the CameraMovementManagerXZ.
class PlayerTurnCamera : public Component {
public:
    static constexpr int order = CameraMovementManagerXZ::order;

    /// The one on the current rig, or null.
    static PlayerTurnCamera* Main();

    enum class Controls { None = 0, Pan = 1, Zoom = 2, PanAndZoom = 3 };
    Controls playerControls = Controls::PanAndZoom;

    void DirectPan(glm::vec2 delta);
    /// Zooms by this many doublings.
    void DirectZoom(float delta);
    void TwoFingersOperation(const Finger& one, const Finger& other);
    void EndTwoFingersOperation() { pinchStart.reset(); }
    void CheckCurrentPlayerZoomAsLast();

    void EnterOverview();
    void ExitOverviewZoom();
    bool IsInPlayerOverview() const { return isInPlayerOverview; }
    /// After the player has looked around: shows the selected hero, or both, at the current zoom.
    void ReturnToHeroes();

    float defaultSelectTouchInputPlayerZoom = 14;  // a finger needs more than a mouse
    float pinchThreshold = 0.1f;
    float zoomEqualityThreshold = 0.5f;

protected:
    void OnEnabled() override;

private:
    bool IsControlAllowed(Controls control) const;
    void InputTypeChanged(InputType from, InputType to);
    void PhaseChanged(Phase from, Phase to);
    void StartLevel();
    void SelectionChanged(PlayerElement* from, PlayerElement* to);
    void PlanningStarts(PlannedMove&);
    void ShowSelected(const PlayerElement& hero);
    void RememberZoom();
    bool IsWholeFieldInView() const;

    Ref<CameraMovementManagerXZ> camera;
    float lastPlayerZoom = 12;
    std::optional<float> chosenZoom;  // by the player; restored in each turn
    bool isInPlayerOverview = false;
    uint32_t overviewSince = 0;       // frame number
    std::optional<float> pinchStart;  // the initial distance between two fingers
    bool isPinching = false;

    BOOST_DESCRIBE_CLASS(PlayerTurnCamera, (Component),
                         (defaultSelectTouchInputPlayerZoom, pinchThreshold, zoomEqualityThreshold), (), ())
};
constexpr void IsSetOfFlags(PlayerTurnCamera::Controls) {}

}  // namespace quib
