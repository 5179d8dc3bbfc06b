#pragma once

#include <glm/vec3.hpp>
#include <optional>

#include "battle/flow/display/BattleUIElements.h"
#include "engine/events/Multicast.h"
#include "engine/input/Fingers.h"
#include "engine/objects/Component.h"
#include "game/flow/GameInput.h"
#include "input/FingerEffects.h"
#include "input/actions/InputHookup.h"

namespace quib {

class BattleCommander;
class PlayerElement;
enum class Phase;

/// Receives what the player does in a battle with fingers, mouse, keys or gamepad, and passes it on: to the
/// commander, the selected hero, the camera or the Battleground.
///
/// A key that does the same as a button on the screen only works while that is visible.
class BattleInputManager : public Component, public IInputSubManager, public FingerEffects {
public:
    /// The one of the current battle, or null.
    static BattleInputManager* Main();

    // In camera mode, sticks, keys and the mouse move the camera instead of the heroes.

    bool CameraMode() const { return isCameraMode || isCameraModeForced; }
    void SetCameraMode(bool value);
    bool LockCameraMode() const { return isCameraModeForced; }
    void SetLockCameraMode(bool value);
    Multicast<bool> OnCameraModeChanged;

    // The player ends his turn by holding a key, or the button on the screen, which reports it here.

    Multicast<float> OnConfirmHoldBegin;  // for how many seconds
    Multicast<bool> OnConfirmHoldEnd;     // whether it was held to the end
    void TriggerConfirmHoldBegin(float holdDuration);
    void TriggerConfirmHoldEnd(bool success);
    /// Whether it is being held now. False without a battle.
    static bool IsConfirmHeld();

    bool PerformMenuAction() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    /// The direction of a stick or keys along the grid.
    struct HeldDirection {
        /// True once for each new direction.
        bool Changes(const ActionEvent& event);
        /// True repeatedly while a direction is held for long.
        bool ShouldRepeat();

        glm::ivec2 direction{0};
        double nextStep = 0;
    };

    /// Null while the player can't act.
    static BattleCommander* CommanderIfInputAllowed();
    /// Selects the main hero if nobody is selected.
    static PlayerElement* SelectedOrDefault();
    bool IsInputAllowed(BattleUIElements element) const;
    bool Use(BattleUIElements element);

    void FingerDown(const Finger& finger);
    void FingerUp(const Finger& finger);
    void FingerTap(const Finger& finger);
    void Gesture();

    void ConnectActions();
    void MoveStarted(const ActionEvent&);
    void MovePerformed(const ActionEvent& event);
    void MoveCanceled(const ActionEvent&);
    void Walk();
    void RotatePerformed(const ActionEvent& event);
    void RotateCanceled(const ActionEvent&);
    void SwitchPerformed(const ActionEvent&);
    void ResetPerformed(const ActionEvent&);
    void ComboPerformed(const ActionEvent&);
    void ComboTutoPerformed(const ActionEvent&);
    void GoalsPerformed(const ActionEvent&) { Use(BattleUIElements::Objectives); }
    void ConfirmStarted(const ActionEvent& event);
    void ConfirmPerformed(const ActionEvent&);
    void ConfirmCanceled(const ActionEvent&) { EndConfirm(false); }
    bool EndConfirm(bool success);
    void SwitchModePerformed(const ActionEvent&);
    void KeyboardPanPerformed(const ActionEvent& event) { currentPan = event.value; }
    void PanPerformed(const ActionEvent& event);
    void PanCanceled(const ActionEvent&) { currentPan = {0, 0}; }
    void ZoomPerformed(const ActionEvent& event);
    void ZoomCanceled(const ActionEvent&) { currentZoom = 0; }
    void WheelPerformed(const ActionEvent& event);
    void MousePanStarted(const ActionEvent&);
    void MousePanCanceled(const ActionEvent&) { mouseGrabPoint.reset(); }

    void SetChosenCameraMode(bool value);
    void UpdateActiveActionMaps();
    void CaptureInputChanged(bool isCaptured);
    void PhaseChanged(Phase from, Phase to);
    void ActiveElementsChanged(BattleUIElements elements);
    Routine UpdateMapsNextFrame();

    ActionReference movePlayer, rotatePlayer, reset, combo, confirmHold, switchPlayer, mouseMove, mouseZoom,
        keyboardMoveCamera, switchModeBattle, switchModeCamera, cameraMove, cameraZoom, comboTuto, goals;
    float cameraPanSpeed = 1;   // in halves of the visible height per second
    float cameraZoomSpeed = 1;  // in doublings per second
    float scrollZoomSpeed = 0.15f;

    InputHookup hookup;
    Ref<ActionMap> battleMap, cameraMap;
    bool isCameraMode = false;             // chosen by the player
    bool isCameraModeForced = false;       // forced by a lesson
    std::optional<uint32_t> confirmSince;  // frame number
    bool isConfirmHeld = false;            // with a key or on the screen
    HeldDirection walking, turning;
    glm::vec2 currentPan{0};
    float currentZoom = 0;
    std::optional<glm::vec2> mouseGrabPoint;  // the point on the ground
    bool areFingersOnCamera = false;          // the last of them to be lifted then moves no hero

    BOOST_DESCRIBE_CLASS(BattleInputManager, (Component, FingerEffects), (), (),
                         (movePlayer, rotatePlayer, reset, combo, confirmHold, switchPlayer, mouseMove,
                          mouseZoom, keyboardMoveCamera, switchModeBattle, switchModeCamera, cameraMove,
                          cameraZoom, comboTuto, goals, cameraPanSpeed, cameraZoomSpeed, scrollZoomSpeed))
};

}  // namespace quib
