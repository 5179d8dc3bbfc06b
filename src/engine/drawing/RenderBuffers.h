#pragma once

#include <string>

#include "engine/frame/World.h"

namespace engine {

/// How fast and how fine frames are drawn. The window looks here before each of them.
struct RenderBuffers : WorldPart {
    /// Frames a second. Below 0 as fast as the display shows them; far beyond that it isn't waited for.
    int targetFrameRate = -1;
    /// Pixels that are drawn for one of the screen, along each axis.
    float scale = 1;

    /// Frames take as long as they need, and not as long as a test or a tape says.
    bool areInRealTime = false;

    // What draws them. Empty without a window.
    std::string deviceName, interfaceVersion;
};

}  // namespace engine
