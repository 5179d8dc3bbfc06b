#pragma once

#include "engine/ui/UiComponent.h"

namespace engine {

/// How large a canvas is. Fit: at least as large as the reference, so that whatever was laid out for that has
/// room on every screen. Match: as wide or as high as the reference, or between. Pixels: a unit is a fixed
/// number of pixels. Physical: a unit is a real length on the screen.
enum class CanvasScale { Fit, Match, Pixels, Physical };
BOOST_DESCRIBE_ENUM(CanvasScale, Fit, Match, Pixels, Physical)

enum class PhysicalUnit { Centimeters, Millimeters, Inches, Points, Picas };
BOOST_DESCRIBE_ENUM(PhysicalUnit, Centimeters, Millimeters, Inches, Points, Picas)

/// How many of these units make an inch.
float PerInch(PhysicalUnit unit);

/// Gives a canvas its scale, and keeps it right when the screen changes.
class CanvasScaler : public UiComponent {
public:
    static constexpr int order = -80;  // after the canvas, before everything on it

    void SetScale(CanvasScale value);
    void SetReferenceResolution(glm::vec2 value);
    void SetMatch(float value);

protected:
    void OnCreated() override { Scale(); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Scale();
    float ScaleForScreen() const;

    CanvasScale scale = CanvasScale::Fit;
    glm::vec2 referenceResolution{1280, 720};
    float match = 0.5f;  // 0: as wide as the reference, 1: as high
    float pixels = 1;
    PhysicalUnit unit = PhysicalUnit::Points;
    float fallbackDotsPerInch = 96;  // if the screen doesn't say

    BOOST_DESCRIBE_CLASS(CanvasScaler, (UiComponent), (), (),
                         (scale, referenceResolution, match, pixels, unit, fallbackDotsPerInch))
};

}  // namespace engine
