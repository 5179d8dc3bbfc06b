#pragma once

#include "core/Engine.h"
#include "core/math/Range.h"
#include "engine/ui/CanvasScaler.h"

namespace quib {

/// Makes the units of a canvas lengths that you can measure on the screen, so that buttons fit fingers on
/// every device; on taller screens, which are held farther away, somewhat longer ones.
class PhysicalSizeCanvasScaler : public Component {
public:
    static constexpr int order = -80;  // after the canvas, before all that lies on it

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
    float fallbackScreenDPI = 96;  // where the screen doesn't say
    float defaultSpriteDPI = 96;   // for which sprites are drawn
    Range dpiFactor{1, 2};         // how much longer the units are on a screen ...
    Range referenceHeight{2, 10};  // ... of so many inches

    BOOST_DESCRIBE_CLASS(PhysicalSizeCanvasScaler, (Component), (), (),
                         (referencePixelsPerUnit, physicalUnit, fallbackScreenDPI, defaultSpriteDPI,
                          dpiFactor, referenceHeight))
};

}  // namespace quib
