/*
 * Keeps the measures of the screen; a setter stores a changed value before it raises OnChanged, so
 * that listeners read the new one.
 */
#include "engine/drawing/Screen.h"

#include <algorithm>

#include "engine/frame/Raise.h"

namespace engine {

void Screen::SetPixels(glm::ivec2 value) {
    value = {std::max(value.x, 1), std::max(value.y, 1)};
    if (value == pixels) return;
    pixels = value;
    Raise(OnChanged, "OnChanged");
}

void Screen::SetDensity(float value) {
    // Written this way, it turns down NaN, too.
    if (value == density || !(value > 0)) return;
    density = value;
    Raise(OnChanged, "OnChanged");
}

void Screen::SetDotsPerInch(float value) {
    if (value == dotsPerInch) return;
    dotsPerInch = value;
    Raise(OnChanged, "OnChanged");
}

Rect Screen::SafeArea() const {
    // The whole screen is kept as an empty Rect, so it follows later changes of the pixels.
    return safeArea == Rect() ? Rect{{0, 0}, pixels} : safeArea;
}

void Screen::SetSafeArea(const Rect* value) {
    Rect area = value ? *value : Rect();
    if (area == safeArea) return;
    safeArea = area;
    Raise(OnChanged, "OnChanged");
}

}  // namespace engine
