#include "game/flow/shell/FullscreenManager.h"

#include "engine/data/Describe.h"
#include "engine/data/Preferences.h"
#include "engine/log/Log.h"
#include "game/flow/shell/WindowPlace.h"

namespace quib {

REGISTER_COMPONENT(FullscreenManager)

static const std::string key = "WindowRect";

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
    if (isFullScreen) return;
    if (hasChangedMode)
        Restore(*window);
    else if (hasMoved)
        Remember(area);
}

void FullscreenManager::Remember(const DesktopArea& area) {
    World::Current().Part<Preferences>().Set(key, WindowPlace::ToText(area));
}

void FullscreenManager::Restore(DesktopWindow& window) const {
    const DesktopArea workArea = window.WorkArea();
    const std::optional<DesktopArea> saved =
        WindowPlace::FromText(World::Current().Part<Preferences>().Get(key));
    const bool isUsable = saved && WindowPlace::Fits(*saved, workArea);
    const DesktopArea area =
        isUsable ? *saved
                 : WindowPlace::ScaleRect(WindowPlace::ConstrainToAspect(workArea, defaultWindowAspect),
                                          defaultWindowRatio);
    LogInfo("FullscreenManager: Restoring {0} window size {1}", isUsable ? "saved" : "default",
            WindowPlace::ToText(area));
    window.SetArea(area);
}

}  // namespace quib
