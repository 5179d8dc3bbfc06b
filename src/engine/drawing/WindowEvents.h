#pragma once

#include "engine/frame/World.h"

union SDL_Event;

namespace engine {

/// What the window hears, in the system library's own words, before the frame in which it counts. Whoever
/// listens includes SDL in its .cpp. It is there without a window, too, and then silent.
class WindowEvents : public WorldPart {
public:
    Multicast<SDL_Event> OnEvent;
};

}  // namespace engine
