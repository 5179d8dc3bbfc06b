#pragma once

#include "core/Engine.h"
#include "core/math/Range.h"
#include "engine/ui/CanvasScaler.h"

namespace quib {

/// Gives a canvas physical units, so that buttons fit fingers on every device. On taller screens, which are
/// viewed from farther away, units are somewhat larger.
class PhysicalSizeCanvasScaler : public Component {
public:
    static constexpr int order = -80;  // after the canvas, before everything on it

protected:
    void OnCreated() override {
        if (IsEnabled()) Handle();
    }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Handle();

    float referencePixelsPerUnit = 100;
    PhysicalUnit physicalUnit = PhysicalUnit::Points;
    float fallbackScreenDPI = 96;  // used if the screen doesn't report its DPI
    float defaultSpriteDPI = 96;   // for which sprites are drawn
    Range dpiFactor{1, 2};         // scale factor for the units ...
    Range referenceHeight{2, 10};  // ... at these screen heights in inches

    BOOST_DESCRIBE_CLASS(PhysicalSizeCanvasScaler, (Component), (), (),
                         (referencePixelsPerUnit, physicalUnit, fallbackScreenDPI, defaultSpriteDPI,
                          dpiFactor, referenceHeight))
};

}  // namespace quib
