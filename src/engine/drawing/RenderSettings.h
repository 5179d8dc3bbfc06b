#pragma once

#include <string>

#include "engine/frame/World.h"

namespace engine {

/// How fast and how finely frames are drawn. The window checks this before each frame.
struct RenderSettings : WorldPart {
    /// Frames per second. If negative, as many as the display shows. Far above that, the display isn't waited
    /// for.
    int targetFrameRate = -1;
    /// Pixels drawn per pixel of the screen, along each axis.
    float scale = 1;

    /// Whether frames take their real time, and not what a test or a tape says.
    bool isRealTime = false;

    // The graphics device. Empty without a window.
    std::string deviceName, interfaceVersion;
};

}  // namespace engine
