#pragma once

#include <glm/vec2.hpp>

#include "engine/basics/Rect.h"
#include "engine/frame/World.h"

namespace engine {

/// The picture that the player sees. Pixels count from its lower left corner. It exists without a window,
/// too: 1280 x 720 until a window or a test says otherwise.
class Screen : public WorldPart {
public:
    glm::ivec2 Pixels() const { return pixels; }
    /// At least 1 x 1, whatever a window says while it is being minimized.
    void SetPixels(glm::ivec2 value);

    /// Pixels per point, the unit of windows and mice.
    float Density() const { return density; }
    void SetDensity(float value);

    /// 0 if unknown.
    float DotsPerInch() const { return dotsPerInch; }
    void SetDotsPerInch(float value);

    /// In pixels: the part without notches and round corners.
    Rect SafeArea() const;
    /// Null means the whole screen.
    void SetSafeArea(const Rect* value);

    Multicast<> OnChanged;

private:
    glm::ivec2 pixels{1280, 720};
    float density = 1;
    float dotsPerInch = 0;
    Rect safeArea;  // empty: the whole screen
};

}  // namespace engine
