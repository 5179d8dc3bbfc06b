#pragma once

#include <glm/vec2.hpp>

#include "engine/frame/World.h"

namespace engine {

/// In the desktop's points, from the upper left corner of the first display.
struct DesktopArea {
    glm::ivec2 corner{0};
    glm::ivec2 size{0};

    bool operator==(const DesktopArea&) const = default;
};

/// The window as a thing on the desktop, which the player moves and resizes.
class DesktopWindow {
public:
    virtual bool IsFullScreen() const = 0;
    /// The content, without the window's frame.
    virtual DesktopArea Area() const = 0;
    virtual void SetArea(const DesktopArea& value) = 0;
    /// The display that the window is on, without bars and docks.
    virtual DesktopArea WorkArea() const = 0;
    /// The same for the display that is at this point, or nearest to it.
    virtual DesktopArea WorkAreaAt(glm::ivec2 point) const = 0;

protected:
    ~DesktopWindow() = default;
};

/// Null where there is no desktop: on phones, offscreen, in tests.
struct Desktop : WorldPart {
    Ref<DesktopWindow> window;
};

}  // namespace engine
