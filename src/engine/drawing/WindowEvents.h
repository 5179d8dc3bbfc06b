#pragma once

#include "engine/frame/World.h"

union SDL_Event;

namespace engine {

/// The window's events as SDL gives them, before the frame in which they count. Listeners include SDL in
/// their .cpp. Exists without a window, too, but is silent then.
class WindowEvents : public WorldPart {
public:
    Multicast<SDL_Event> OnEvent;
};

}  // namespace engine
