/*
 * Reports to the Canvases when a graphic comes or goes, and tints it over time. A fade is only
 * stored as two colours, a start and a length; Tint works out the mix when asked, so nothing has
 * to run each frame.
 */
#include "engine/ui/UiGraphic.h"

#include <algorithm>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/ui/Canvases.h"

namespace engine {

REGISTER_COMPONENT(UiGraphic)

void UiGraphic::OnEnabled() {
    World::Current().Part<Canvases>().TreeChanged();
}

void UiGraphic::OnDisabled() {
    World::Current().Part<Canvases>().TreeChanged();
}

void UiGraphic::FadeTint(const Color& to, float seconds) {
    if (seconds > 0 && to == tintTo) return;  // already fading there
    // Read before the fields below change, so that an interrupted fade goes on from the tint now
    // seen.
    tintFrom = Tint();
    tintTo = to;
    fadeStart = World::Current().time.Exact(Clock::Unscaled);
    fadeSeconds = seconds;
}

Color UiGraphic::Tint() const {
    if (fadeSeconds <= 0) return tintTo;
    double passed = World::Current().time.Exact(Clock::Unscaled) - fadeStart;
    float part = std::min(float(passed) / fadeSeconds, 1.0f);
    auto mix = [part](float from, float to) { return from + (to - from) * part; };
    return {mix(tintFrom.r, tintTo.r), mix(tintFrom.g, tintTo.g), mix(tintFrom.b, tintTo.b),
            mix(tintFrom.a, tintTo.a)};
}

}  // namespace engine
