/*
 * Drives the camera, the white cover and the level menu in step, so that each cut happens while
 * the screen is covered. Enter zooms in, covers, opens the menu and gives the camera back; closing
 * the menu is intercepted by MenuClosing, which starts Leave to run the way back. Both directions
 * steer the camera through `isClose`, which switches the zoom and the limits of the override
 * target, and through the omega of `zoomSpring`.
 */
#include "adventure/interactions/AdventureLevelSelectionInteraction.h"

#include "adventure/camera/AdventureCameraMovement.h"
#include "adventure/house/InputLock.h"
#include "engine/data/Describe.h"
#include "engine/drawing/PicturesDrawn.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "game/flow/LoadingScreen.h"
#include "presentation/audio/Sound.h"
#include "ui/menus/Menu.h"

namespace quib {

REGISTER_COMPONENT(AdventureLevelSelectionInteraction)

static Routine Cover(LoadSettings settings) {
    if (LoadingScreen* screen = LoadingScreen::Main()) co_await screen->FadeIn(settings);
}

static Routine Uncover(LoadSettings settings) {
    if (LoadingScreen* screen = LoadingScreen::Main()) co_await screen->FadeOut(settings);
}

void AdventureLevelSelectionInteraction::OnEnabled() {
    const MenuManager* menus = MenuManager::Instance();
    levelSelection = menus ? menus->GetMenu(MenuId::LevelSelection) : nullptr;
    if (levelSelection)
        levelSelection->OnOverrideMenuClose.Subscribe(this, &AdventureLevelSelectionInteraction::MenuClosing);
}

void AdventureLevelSelectionInteraction::OnDisabled() {
    if (levelSelection)
        levelSelection->OnOverrideMenuClose.Unsubscribe(this,
                                                        &AdventureLevelSelectionInteraction::MenuClosing);
    levelSelection = nullptr;
    // The camera may still follow this object, for instance during `closeResetDelay`.
    ReleaseCamera();
}

glm::vec2 AdventureLevelSelectionInteraction::Position() const {
    return Owner().transform.WorldPosition();
}

void AdventureLevelSelectionInteraction::ReleaseCamera() {
    auto* camera = AdventureCameraMovement::Main();
    // Clears its own target alone; one that something else has set meanwhile stays.
    if (camera && camera->OverrideTarget() == this) camera->SetCustomTarget(nullptr);
}

Routine AdventureLevelSelectionInteraction::Interact() {
    return levelSelection && !levelSelection->IsOpen() ? Enter() : Routine();
}

Routine AdventureLevelSelectionInteraction::Enter() {
    const InputLock lock;
    // First the camera just travels here at its usual zoom, within the room's limits. The zoom
    // begins once it has arrived.
    isClose = false;
    if (auto* camera = AdventureCameraMovement::Main()) co_await camera->MoveToTarget(this);
    zoomSpring.omega = openZoomSpeed;
    isClose = true;
    Sound::Play(*this, openSound.Get());
    co_await Cover(openWhiteoutSettings);
    if (MenuManager* menus = MenuManager::Instance()) menus->Open(MenuId::LevelSelection, 0);
    ReleaseCamera();
    // The room is hidden from now on, so don't draw it from close up.
    if (auto* camera = AdventureCameraMovement::Main()) camera->SnapToTarget();
    co_await PicturesDrawn();
    co_await Uncover(openWhiteoutSettings);
}

/// Postpones closing the menu until the camera has moved.
bool AdventureLevelSelectionInteraction::MenuClosing(Menu&) {
    // Further requests while Leave runs are refused as well, but start nothing. Leave closes the
    // menu itself.
    if (!leaving.IsRunning()) Start(Leave(), leaving);
    return false;
}

Routine AdventureLevelSelectionInteraction::Leave() {
    const InputLock lock;
    co_await Cover(closeWhiteoutSettings);
    if (MenuManager* menus = MenuManager::Instance()) menus->Close(MenuId::LevelSelection, 0);
    // The camera still sees the whole room, so everything that comes into view on the way back is drawn now.
    co_await PicturesDrawn();
    Sound::Play(*this, closeSound.Get());
    zoomSpring.omega = closeZoomSpeed;
    // Under the cover the camera jumps to the close view, where Enter had left it. Setting
    // `isClose` back to false afterwards lets the spring zoom out while the cover fades.
    isClose = true;
    if (auto* camera = AdventureCameraMovement::Main()) {
        camera->SetCustomTarget(this);
        camera->SnapToTarget();
    }
    isClose = false;
    co_await Uncover(closeWhiteoutSettings);
    // The camera stays centred here for this long before it returns to its normal target.
    co_await Wait::ForSeconds(closeResetDelay);
    ReleaseCamera();
}

}  // namespace quib
