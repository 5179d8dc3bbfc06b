/*
 * Works out how many pixels a canvas unit takes and passes that to the canvas on the same object.
 * This happens on creation, on enabling, in the setters and when the screen changes. Disabling
 * puts the factor back to 1.
 */
#include "engine/ui/CanvasScaler.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"

namespace engine {

REGISTER_COMPONENT(CanvasScaler)

float PerInch(PhysicalUnit unit) {
    switch (unit) {
        case PhysicalUnit::Centimeters: return 2.54f;
        case PhysicalUnit::Millimeters: return 25.4f;
        case PhysicalUnit::Inches: return 1;
        case PhysicalUnit::Points: return 72;
        case PhysicalUnit::Picas: return 6;
    }
    return 1;
}

void CanvasScaler::OnEnabled() {
    WhileEnabled(World::Current().Part<Screen>().OnChanged, &CanvasScaler::Scale);
    // The subscription only reports later changes, so the current screen has to be applied here.
    Scale();
}

void CanvasScaler::OnDisabled() {
    if (auto* canvas = Get<Canvas>()) canvas->SetScaleFactor(1);
}

void CanvasScaler::SetScale(CanvasScale value) {
    scale = value;
    Scale();
}

void CanvasScaler::SetReferenceResolution(glm::vec2 value) {
    referenceResolution = value;
    Scale();
}

void CanvasScaler::SetMatch(float value) {
    match = value;
    Scale();
}

void CanvasScaler::Scale() {
    auto* canvas = Get<Canvas>();
    // Canvases inside others and those in the world are left alone: Fit doesn't size them by the
    // screen.
    if (canvas && canvas->IsRoot() && canvas->Mode() != CanvasMode::World)
        canvas->SetScaleFactor(ScaleForScreen());
}

float CanvasScaler::ScaleForScreen() const {
    const auto& screen = World::Current().Part<Screen>();
    // 1920x1080 against 1280x720 gives 1.5 on both axes. 1280x1440 gives 1 and 2: Fit takes 1, and
    // Match at 0.5 takes the square root of 2, about 1.41.
    const glm::vec2 ratio = glm::vec2(screen.Pixels()) / referenceResolution;
    switch (scale) {
        case CanvasScale::Fit: return std::min(ratio.x, ratio.y);
        // On a logarithmic scale: twice as wide and half as high balance each other.
        case CanvasScale::Match: return std::pow(ratio.x, 1 - match) * std::pow(ratio.y, match);
        case CanvasScale::Pixels: return pixels;
        case CanvasScale::Physical: {
            // At 96 dots per inch, a unit of one point becomes 96 / 72, about 1.33 pixels.
            const float dotsPerInch = screen.DotsPerInch() > 0 ? screen.DotsPerInch() : fallbackDotsPerInch;
            return dotsPerInch / PerInch(unit);
        }
    }
    return 1;
}

}  // namespace engine
