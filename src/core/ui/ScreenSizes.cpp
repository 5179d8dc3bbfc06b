/*
 * Turns physical lengths into pixels by the current screen's density, and fits rectangles of a
 * given aspect ratio into containers.
 */
#include "core/ui/ScreenSizes.h"

#include <algorithm>

#include "engine/drawing/Screen.h"

namespace quib {

float InchesToPixels(float inches, float fallbackDotsPerInch) {
    const float dotsPerInch = World::Current().Part<Screen>().DotsPerInch();
    return inches * (dotsPerInch > 0 ? dotsPerInch : fallbackDotsPerInch);
}

float MillimetersToPixels(float millimeters, float fallbackDotsPerInch) {
    return InchesToPixels(millimeters / 25.4f, fallbackDotsPerInch);
}

Rect AspectFit(const Rect& container, float aspect) {
    if (container.size.x <= 0 || container.size.y <= 0) return container;
    // Both sides are capped: 300 by 100 at aspect 2 gives min(300, 200) by min(100, 150), so 200
    // by 100.
    const glm::vec2 size = {std::min(container.size.x, container.size.y * aspect),
                            std::min(container.size.y, container.size.x / aspect)};
    return {container.Center() - size / 2.0f, size};
}

}  // namespace quib
