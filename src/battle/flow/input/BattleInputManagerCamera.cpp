// The player's control of the camera: its mode, its keys, the wheel and the mouse.

#include <glm/geometric.hpp>

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/camera/PlayerTurnCamera.h"
#include "battle/flow/input/BattleInputManager.h"
#include "engine/basics/Time.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Devices.h"

namespace quib {

// Changes only the player's own choice and leaves the action maps as they are, so the caller
// decides when those follow: SetCameraMode at once, SwitchModePerformed a frame later. During a
// lock the choice can't change, and it applies again once the lock ends.
void BattleInputManager::SetChosenCameraMode(bool value) {
    if (isCameraMode == value || isCameraModeForced) return;
    LogInfo("CameraMode = {0}", value);
    isCameraMode = value;
    OnCameraModeChanged(CameraMode());
}

void BattleInputManager::SetCameraMode(bool value) {
    SetChosenCameraMode(value);
    UpdateActiveActionMaps();
}

void BattleInputManager::SetLockCameraMode(bool value) {
    // The exchange stores the new lock before anything is compared, so the lock is updated even on
    // an early return. If the player already chose camera mode, CameraMode() stays true either way
    // and listeners hear nothing.
    if (std::exchange(isCameraModeForced, value) == value || isCameraMode) return;
    OnCameraModeChanged(value);
    UpdateActiveActionMaps();
}

/// The key that switched the mode must not trigger something else in the new one.
Routine BattleInputManager::UpdateMapsNextFrame() {
    co_await NextFrame();
    UpdateActiveActionMaps();
}

void BattleInputManager::SwitchModePerformed(const ActionEvent&) {
    Battleground& battle = Battleground::Current();
    if (!battle.activeElements.Has(BattleUIElements::CameraMode) ||
        battle.CurrentPhase() != Phase::PlayerPlanification)
        return;
    SetChosenCameraMode(!CameraMode());
    Start(UpdateMapsNextFrame());
    if (CameraMode()) return battle.activeElements.OnTriggered(BattleUIElements::CameraMode);
    if (auto* camera = PlayerTurnCamera::Main()) camera->ReturnToHeroes();
}

void BattleInputManager::ActiveElementsChanged(BattleUIElements elements) {
    if (HasAny(elements, BattleUIElements::CameraMode) || !CameraMode()) return;
    SetCameraMode(false);
    // OnFrame applies pan and zoom in either mode, so values left over from a held key would keep
    // the camera drifting.
    currentZoom = 0;
    currentPan = {0, 0};
}

void BattleInputManager::PanPerformed(const ActionEvent& event) {
    if (Battleground::Current().activeElements.Has(BattleUIElements::CameraMode)) currentPan = event.value;
}

void BattleInputManager::ZoomPerformed(const ActionEvent& event) {
    if (Battleground::Current().activeElements.Has(BattleUIElements::CameraMode))
        currentZoom = -event.Float();
}

void BattleInputManager::WheelPerformed(const ActionEvent& event) {
    // The sign is flipped: with a scrollZoomSpeed of 0.15, a wheel value of 1 zooms by -0.15.
    if (auto* camera = PlayerTurnCamera::Main()) camera->DirectZoom(-event.Float() * scrollZoomSpeed);
}

static glm::vec2 GroundUnderMouse() {
    const Camera* camera = Camera::Main();
    if (!camera) return {0, 0};
    const glm::vec3 place = camera->ScreenToWorld(World::Current().Part<Devices>().MousePosition());
    // The ground is the plane of x and z, so the world's z becomes the y of the result.
    return {place.x, place.z};
}

void BattleInputManager::MousePanStarted(const ActionEvent&) {
    mouseGrabPoint = GroundUnderMouse();
}

void BattleInputManager::OnFrame() {
    // Comes before the camera check, so a held direction keeps the hero walking even without a
    // camera.
    if (walking.ShouldRepeat()) Walk();
    auto* camera = PlayerTurnCamera::Main();
    if (!camera) return;
    const float seconds = World::Current().time.Delta(Clock::Unscaled);
    // Pans by what separates the grabbed point from the mouse: grabbed at (3, 5) and now over (2,
    // 5) gives (1, 0), which brings the point back under the mouse.
    if (mouseGrabPoint) camera->DirectPan(*mouseGrabPoint - GroundUnderMouse());
    if (const Camera* lens = Camera::Main(); lens && glm::length(currentPan) > 1e-5f)
        camera->DirectPan(currentPan * cameraPanSpeed * lens->size * seconds);
    if (currentZoom != 0) camera->DirectZoom(currentZoom * cameraZoomSpeed * seconds);
}

}  // namespace quib
