/*
 * Keeps one camera manager per world and attaches its object to the current rig. Enabling a rig
 * leads to SetRig, and unloading that rig's scene leads to RemoveRig, which brings the camera back
 * to the scene it was created in. Both then choose the aspect range again.
 */
#include "input/camera/CameraManager.h"

#include <stdexcept>

#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"
#include "input/camera/CameraLimitAspectRatio.h"

namespace quib {

REGISTER_COMPONENT(CameraManager)

namespace {

struct CurrentCameras : WorldPart {
    Ref<CameraManager> manager;
    Ref<Camera> ui;
};

CurrentCameras& Cameras() {
    return World::Current().Part<CurrentCameras>();
}

}  // namespace

CameraManager* CameraManager::Main() {
    return Cameras().manager.Get();
}

Camera* CameraManager::Cam() const {
    return Get<Camera>();
}

// Searches by tag until a camera is found, then returns the remembered one while that reference is
// set.
Camera* CameraManager::UICamera() {
    Ref<Camera>& ui = Cameras().ui;
    if (ui) return ui.Get();
    const Object* found = World::Current().scenes.FindByTag(UICameraTag);
    ui = found ? found->Get<Camera>() : nullptr;
    return ui.Get();
}

/// Subscribes for its whole lifetime: it is disabled too when its rig is switched off.
void CameraManager::OnCreated() {
    defaultScene = Owner().HomeScene();
    World::Current().scenes.OnUnloading.Subscribe(this, &CameraManager::SceneUnloading);
}

void CameraManager::OnEnabled() {
    Ref<CameraManager>& main = Cameras().manager;
    // A second manager destroys its own object and leaves the first one registered. OnDisabled
    // therefore checks who is registered before clearing the entry.
    if (main && main != this) return Owner().Destroy();
    main = this;
}

void CameraManager::OnDisabled() {
    if (Main() == this) Cameras().manager = nullptr;
}

void CameraManager::SetRig(CameraRig& rig) {
    currentRig = &rig;
    Object& object = Owner();
    object.SetParent(&rig.Owner());
    // Clears the offset from the new parent, so the camera sits exactly where the rig is.
    Reset(object.transform);
    if (Camera* camera = Cam()) camera->sortAxis = rig.cameraSortAxis;
    UpdateAspectLimit();
}

void CameraManager::RemoveRig(CameraRig& rig) {
    if (currentRig != &rig)
        throw std::logic_error("CameraManager.RemoveRig: " + rig.Owner().Name() + " is not the current rig " +
                               (currentRig ? currentRig->Owner().Name() : "(none)") + ".");
    // Detached before the move, keeping its place in the world, so the camera doesn't go down with
    // the rig's scene.
    Owner().SetParent(nullptr, KeepPlace::InWorld);
    currentRig = nullptr;
    if (defaultScene) World::Current().scenes.Move(Owner(), *defaultScene);
    // Must follow the clearing of currentRig, or the removed rig's range would be chosen again.
    UpdateAspectLimit();
}

void CameraManager::SceneUnloading(Scene* scene) {
    if (currentRig && currentRig->Owner().HomeScene() == scene) RemoveRig(*currentRig);
}

void CameraManager::UpdateAspectLimit() {
    const bool hasOwn = currentRig && currentRig->aspectLimit;
    CameraAspectRatioRange* range = hasOwn ? currentRig->aspectLimit.Get() : aspectLimit.Get();
    // Both cameras get the same range, so their viewports match. A missing camera or one without a
    // limit component is skipped.
    for (const Camera* camera : {Cam(), UICamera()})
        if (auto* limit = camera ? camera->Get<CameraLimitAspectRatio>() : nullptr)
            limit->SetCurrentRange(range);
}

}  // namespace quib
