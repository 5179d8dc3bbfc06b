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

/// Hears what the player does in a battle, with a finger, the mouse, keys or a gamepad, and hands it on: to
/// the commander, to the hero who is selected, to the camera, to the Battleground.
///
/// A key that does the same as a button on the screen works only while that is there.
class BattleInputManager : public Component, public IInputSubManager, public FingerEffects {
public:
    /// That of the current battle, or none.
    static BattleInputManager* Main();

    // The camera mode: sticks, keys and the mouse move the camera and not the heroes.

    bool CameraMode() const { return isCameraMode || isCameraModeForced; }
    void SetCameraMode(bool value);
    bool LockCameraMode() const { return isCameraModeForced; }
    void SetLockCameraMode(bool value);
    Multicast<bool> OnCameraModeChanged;

    // The end of the turn is confirmed by holding: a key, or the button on the screen, which tells of it
    // here.

    Multicast<float> OnConfirmHoldBegin;  // how long
    Multicast<bool> OnConfirmHoldEnd;     // whether to its end
    void TriggerConfirmHoldBegin(float holdDuration);
    void TriggerConfirmHoldEnd(bool success);
    /// Just now. Also false without a battle.
    static bool IsConfirmHeld();

    bool PerformMenuAction() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    /// Where a stick or keys point, as one of the grid's directions.
    struct HeldDirection {
        /// Once for each direction.
        bool Changes(const ActionEvent& event);
        /// Again and again, if it is held for long.
        bool GoesOn();

        glm::ivec2 direction{0};
        double nextStep = 0;
    };

    /// None while the player can't do anything.
    static BattleCommander* CommanderIfHeard();
    /// Takes the main hero if nobody is selected.
    static PlayerElement* SelectedOrDefault();
    bool IsHeard(BattleUIElements element) const;
    bool Use(BattleUIElements element);

    void FingerDown(const Finger& finger);
    void FingerUp(const Finger& finger);
    void FingerTap(const Finger& finger);
    void Gesture();
    bool IsTaughtToLook() const;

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
    void PanPerformed(const ActionEvent& event);
    void PanCanceled(const ActionEvent&) { currentPan = {0, 0}; }
    void ZoomPerformed(const ActionEvent& event);
    void ZoomCanceled(const ActionEvent&) { currentZoom = 0; }
    void WheelPerformed(const ActionEvent& event);
    void MousePanStarted(const ActionEvent&);
    void MousePanCanceled(const ActionEvent&) { mouseHolds.reset(); }

    void SetChosenCameraMode(bool value);
    void UpdateActiveActionMaps();
    void CaptureInputChanged(bool) { UpdateActiveActionMaps(); }
    void PhaseChanged(Phase from, Phase to);
    void ActiveElementsChanged(BattleUIElements elements);
    Routine UpdateMapsNextFrame();

    ActionReference movePlayer, rotatePlayer, reset, combo, confirmHold, switchPlayer, mouseMove, mouseZoom,
        keyboardMoveCamera, switchModeBattle, switchModeCamera, cameraMove, cameraZoom, comboTuto, goals;
    float cameraPanSpeed = 1;   // in parts of the visible height a second
    float cameraZoomSpeed = 1;  // doublings a second
    float scrollZoomSpeed = 0.15f;

    InputHookup hookup;
    Ref<ActionMap> battleMap, cameraMap;
    bool isCameraMode = false;             // the player wants it
    bool isCameraModeForced = false;       // a lesson does
    std::optional<uint32_t> confirmSince;  // the frame
    bool isConfirmHeld = false;            // by that, or on the screen
    HeldDirection walking, turning;
    glm::vec2 currentPan{0};
    float currentZoom = 0;
    std::optional<glm::vec2> mouseHolds;   // this place of the ground
    std::optional<glm::vec2> fingerHolds;  // the same, while the player looks around with a single finger

    BOOST_DESCRIBE_CLASS(BattleInputManager, (Component, FingerEffects), (), (),
                         (movePlayer, rotatePlayer, reset, combo, confirmHold, switchPlayer, mouseMove,
                          mouseZoom, keyboardMoveCamera, switchModeBattle, switchModeCamera, cameraMove,
                          cameraZoom, comboTuto, goals, cameraPanSpeed, cameraZoomSpeed, scrollZoomSpeed))
};

}  // namespace quib
