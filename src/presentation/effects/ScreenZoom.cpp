/*
 * Runs the zooms in order, each from 0 to its difference and, unless it stays, back again. A phase
 * renews its offset every frame, because Zoom lasts for one frame only.
 */
#include "presentation/effects/ScreenZoom.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_ASSET(ScreenZoom)

Routine ScreenZoom::Perform(EffectTarget target) {
    const ShakenView view(target);
    float remaining = 0;
    for (const Zoom& zoom : zooms) {
        co_await PerformPhase(view, 0, zoom.zoomDifference, zoom.zoomDuration);
        remaining = zoom.backToOriginalDuration < 0 ? zoom.zoomDifference : 0;
        if (remaining == 0) co_await PerformPhase(view, zoom.zoomDifference, 0, zoom.backToOriginalDuration);
    }
    // Only the last zoom of the list can leave something behind, and that is written to the view
    // itself.
    if (remaining != 0) view.StayZoomed(remaining);
}

Routine ScreenZoom::PerformPhase(ShakenView view, float from, float to, float duration) {
    for (double passed = 0; passed < duration && !view.IsGone();) {
        passed += World::Current().time.ExactDelta(Clock::Scaled);
        // Time is added first, so the phase ends on its target: frames of 0.04 s take 0.1 s
        // through 0.4, 0.8 and 1.
        view.Zoom(glm::mix(from, to, std::min(float(passed) / duration, 1.0f)));
        co_await NextFrame();
    }
}

}  // namespace quib
