/*
 * Compares the window with the previous frame and stores what changed: the mode on every switch,
 * the area after a move or resize outside full screen. Leaving full screen puts the window back to
 * its stored area, or to a default one if none is stored or it no longer fits.
 */
#include "game/flow/shell/FullscreenManager.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "game/flow/shell/WindowPlace.h"

namespace quib {

REGISTER_COMPONENT(FullscreenManager)

void FullscreenManager::OnEnabled() {
    if (!World::Current().Part<Desktop>().window) SetEnabled(false);
}

void FullscreenManager::OnFrame() {
    DesktopWindow* window = World::Current().Part<Desktop>().window.Get();
    if (!window || !restoreWindowSize) return;
    const bool isFullScreen = window->IsFullScreen();
    const bool hasChangedMode = std::exchange(lastFullScreen, isFullScreen) != isFullScreen;
    const DesktopArea area = window->Area();
    const bool hasMoved = std::exchange(lastArea, area) != area;
    if (hasChangedMode) WindowPlace::RememberFullScreen(isFullScreen);
    if (isFullScreen) return;  // full screen uses the display's own resolution
    // Returns before the save below, so the area that the window has on leaving full screen can't
    // overwrite the stored one.
    if (hasChangedMode) return Restore(*window);
    if (!hasMoved) return;
    WindowPlace::Remember(area);
    LogInfo("FullscreenManager: Saved window size {0}", WindowPlace::ToText(area));
}

void FullscreenManager::Restore(DesktopWindow& window) const {
    const std::optional<DesktopArea> saved = WindowPlace::Remembered(window);
    const DesktopArea area =
        saved ? *saved : WindowPlace::DefaultArea(window.WorkArea(), defaultWindowAspect, defaultWindowRatio);
    LogInfo("FullscreenManager: Restoring {0} window size {1}", saved ? "saved" : "default",
            WindowPlace::ToText(area));
    window.SetArea(area);
}

}  // namespace quib
