#pragma once

#include "adventure/camera/IAdventureCameraOverrideTarget.h"
#include "adventure/house/AdventureInteraction.h"
#include "core/math/Spring.h"
#include "game/catalog/LoadSettings.h"

namespace quib {

class Menu;

/// The board with all levels: the camera zooms into it and the level selection opens. Closing that leads back
/// to the room.
class AdventureLevelSelectionInteraction : public AdventureInteraction,
                                           public IAdventureCameraOverrideTarget {
public:
    Routine Interact() override;

    bool OverridePosition() const override { return true; }
    glm::vec2 Position() const override;
    bool OverrideZoom() const override { return isClose; }
    float Zoom() const override { return targetZoom; }
    const SpringImplicitFloat* ZoomSpring() const override { return &zoomSpring; }
    /// From afar the view stays in the room: there is nothing to see beyond it.
    bool IgnoreLimits() const override { return isClose; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine Enter();
    Routine Leave();
    bool MenuClosing(Menu& menu);
    void ReleaseCamera();

    float targetZoom = 1;
    LoadSettings openWhiteoutSettings;
    float openZoomSpeed = 6;  // omega of the zoom's spring
    Ref<SoundDef> openSound;
    LoadSettings closeWhiteoutSettings;
    float closeZoomSpeed = 6;
    float closeResetDelay = 0;  // seconds
    Ref<SoundDef> closeSound;

    bool isClose = false;
    SpringImplicitFloat zoomSpring;
    Ref<Menu> levelSelection;
    RoutineHandle leaving;

    BOOST_DESCRIBE_CLASS(AdventureLevelSelectionInteraction, (AdventureInteraction), (), (),
                         (targetZoom, openWhiteoutSettings, openZoomSpeed, openSound, closeWhiteoutSettings,
                          closeZoomSpeed, closeResetDelay, closeSound))
};

}  // namespace quib
