#pragma once

#include "engine/ui/UiComponent.h"

namespace engine {

/// What one unit of the canvas stands for. Resolution: the canvas always measures about the same, whatever
/// the screen's pixels. Pixels: so many pixels. Physical: a length that one can measure on the screen.
enum class CanvasScale { Resolution, Pixels, Physical };
BOOST_DESCRIBE_ENUM(CanvasScale, Resolution, Pixels, Physical)

enum class PhysicalUnit { Centimeters, Millimeters, Inches, Points, Picas };
BOOST_DESCRIBE_ENUM(PhysicalUnit, Centimeters, Millimeters, Inches, Points, Picas)

/// How many of them make an inch.
float PerInch(PhysicalUnit unit);

/// Gives a canvas its scale, and keeps it right when the screen changes.
class CanvasScaler : public UiComponent {
public:
    static constexpr int order = -80;  // after the canvas, before all that lies on it

    void SetScale(CanvasScale value);
    void SetMatch(float value);

protected:
    void OnCreated() override { Scale(); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Scale();
    float ScaleForScreen() const;

    CanvasScale scale = CanvasScale::Resolution;
    glm::vec2 referenceResolution{1280, 720};
    float match = 0.5f;  // 0: the canvas is as wide as the reference, 1: as high, between: a bit of both
    float pixels = 1;
    PhysicalUnit unit = PhysicalUnit::Points;
    float fallbackDotsPerInch = 96;  // where the screen doesn't say

    BOOST_DESCRIBE_CLASS(CanvasScaler, (UiComponent), (), (),
                         (scale, referenceResolution, match, pixels, unit, fallbackDotsPerInch))
};

}  // namespace engine
