/*
 * Answers a touch with a sound and a short squash and stretch of the object, which ends at its
 * scale at rest.
 */
#include "ui/buttons/UIWobble.h"

#include <cmath>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_COMPONENT(UIWobble)

void UIWobble::OnPointerDown(const PointerEvent&) {
    Sound::Play(*this, sound.Get());
    // In the middle of a wobble the current scale is distorted and must not be taken for the one
    // at rest.
    if (!wobbling.IsRunning()) usual = Owner().transform.LocalScale();
    Start(Wobble(), wobbling);
}

/// Its page may be closed in the middle of a wobble.
void UIWobble::OnDisabled() {
    if (!wobbling.IsRunning()) return;
    wobbling.Stop();
    Owner().transform.SetLocalScale(usual);
}

/// A damped oscillation between flat and tall.
Routine UIWobble::Wobble() {
    static constexpr float duration = 0.6f, swings = 18, calm = 7;
    for (float seconds = 0; seconds < duration; seconds += World::Current().time.Delta(Clock::Unscaled)) {
        // With most at 0.2, this is about 0.1 after 0.1 seconds: 110% wide and 90% high.
        const float flat = most * std::exp(-calm * seconds) * std::sin(swings * seconds);
        Owner().transform.SetLocalScale(usual * glm::vec3(1 + flat, 1 - flat, 1));
        co_await NextFrame();
    }
    Owner().transform.SetLocalScale(usual);
}

}  // namespace quib
