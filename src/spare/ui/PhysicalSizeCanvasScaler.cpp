#include "spare/ui/PhysicalSizeCanvasScaler.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/ui/Canvas.h"

namespace quib {

REGISTER_COMPONENT(PhysicalSizeCanvasScaler)

void PhysicalSizeCanvasScaler::OnEnabled() {
    WhileEnabled(World::Current().Part<Screen>().OnChanged, &PhysicalSizeCanvasScaler::Handle);
    Handle();
}

void PhysicalSizeCanvasScaler::OnDisabled() {
    auto* canvas = Get<Canvas>();
    if (!canvas) return;
    canvas->SetScaleFactor(1);
    canvas->referencePixelsPerUnit = 100;
}

void PhysicalSizeCanvasScaler::Handle() {
    auto* canvas = Get<Canvas>();
    if (!canvas || !canvas->IsRoot()) return;
    if (!Check(canvas->Mode() != CanvasMode::World,
               "{0}: PhysicalSizeCanvasScaler cannot be used with a world space canvas.", Owner().Path()))
        return SetEnabled(false);

    const auto& screen = World::Current().Part<Screen>();
    const float dotsPerInch = screen.DotsPerInch() > 0 ? screen.DotsPerInch() : fallbackScreenDPI;
    const float height = float(screen.Pixels().y) / dotsPerInch;
    const float factor = dpiFactor.ValueAt(referenceHeight.PositionClamped(height));
    canvas->SetScaleFactor(dotsPerInch * factor / PerInch(physicalUnit));
    canvas->referencePixelsPerUnit = PerInch(physicalUnit) * referencePixelsPerUnit / defaultSpriteDPI;
}

}  // namespace quib
