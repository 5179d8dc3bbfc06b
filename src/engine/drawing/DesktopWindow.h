#pragma once

#include <glm/vec2.hpp>

#include "engine/frame/World.h"

namespace engine {

/// Points of the desktop, counted from the upper left corner of the first display.
struct DesktopArea {
    glm::ivec2 corner{0};
    glm::ivec2 size{0};

    bool operator==(const DesktopArea&) const = default;
};

/// The window as a thing on the desktop, which the player moves and resizes.
class DesktopWindow {
public:
    virtual bool IsFullScreen() const = 0;
    /// What it shows, without its frame.
    virtual DesktopArea Area() const = 0;
    virtual void SetArea(const DesktopArea& value) = 0;
    /// The display it is on, without bars and docks.
    virtual DesktopArea WorkArea() const = 0;
    /// The same of the one that shows this point, or is next to it.
    virtual DesktopArea WorkAreaAt(glm::ivec2 point) const = 0;

protected:
    ~DesktopWindow() = default;
};

/// None where there is no desktop: on phones, offscreen, in tests.
struct Desktop : WorldPart {
    Ref<DesktopWindow> window;
};

}  // namespace engine
