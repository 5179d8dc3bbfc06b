#pragma once

#include "core/Engine.h"
#include "engine/drawing/DesktopWindow.h"
#include "engine/objects/Component.h"

namespace quib {

/// Remembers the position of the window, and restores it after full screen.
class FullscreenManager : public Component {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void Restore(DesktopWindow& window) const;

    bool restoreWindowSize = true;
    float defaultWindowAspect = 1.6f;
    float defaultWindowRatio = 0.8f;  // fraction of the display

    DesktopArea lastArea;
    bool lastFullScreen = false;

    BOOST_DESCRIBE_CLASS(FullscreenManager, (Component), (), (),
                         (restoreWindowSize, defaultWindowAspect, defaultWindowRatio))
};

}  // namespace quib
