/*
 * Fades the time scale down, holds it, and fades it back to 1, with an optional audio snapshot
 * alongside. A Request local to the routine identifies the run to both managers, so its destructor
 * can withdraw everything even if the routine is stopped halfway.
 */
#include "presentation/effects/SlowMotionEffect.h"

#include <glm/common.hpp>

#include "core/time/TimeManager.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "presentation/audio/AudioManager.h"
#include "tween/Easing.h"

namespace quib {

REGISTER_ASSET(SlowMotionEffect)

/// The request of one run. Withdrawn however the run ends.
struct SlowMotionEffect::Request : Tracked {
    ~Request() override {
        TimeManager::ResetTimeScale(*this);
        ResetSnapshot(AudioManager::defaultTime);
    }
    void Set(float value) { TimeManager::SetTimeScale(*this, value, TimeManager::effect); }

    void Show(AudioSnapshot& snapshot, float seconds) {
        audio = AudioManager::Instance();
        audio->TransitionToSnapshot(*this, &snapshot, seconds);
    }
    void ResetSnapshot(float seconds) {
        // Does nothing if Show was never called or the audio manager is gone.
        if (audio) audio->ResetSnapshot(*this, nullptr, seconds);
    }

private:
    Ref<AudioManager> audio;  // null if there is no snapshot
};

Routine SlowMotionEffect::Perform(EffectTarget) {
    Request request;
    if (snapshot) request.Show(*snapshot, unscaledFadeIn);
    // Starts from the current scale, so that time doesn't jump if it is already slowed.
    co_await Fade(&request, float(World::Current().time.Scale()), timeScale, unscaledFadeIn);
    co_await Wait::ForRealSeconds(unscaledDuration);
    request.ResetSnapshot(unscaledFadeOut);
    co_await Fade(&request, timeScale, 1, unscaledFadeOut);
}

Routine SlowMotionEffect::Fade(Ref<Request> request, float from, float to, float duration) {
    const Time& time = World::Current().time;
    // Counts unscaled time, or the slowdown would stretch its own fade.
    for (double passed = 0; passed < duration; passed += time.ExactDelta(Clock::Unscaled)) {
        request->Set(glm::mix(from, to, Easing::QuadraticOut(float(passed) / duration)));
        co_await NextFrame();
    }
    // The loop ends before the exact target is set. With a duration of 0 this is the only step.
    request->Set(to);
}

}  // namespace quib
