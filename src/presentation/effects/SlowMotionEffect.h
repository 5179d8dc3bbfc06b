#pragma once

#include <boost/describe/class.hpp>

#include "engine/sound/AudioSnapshot.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

/// Slows down game time for a moment. Its own durations are in real time.
class SlowMotionEffect : public SpecialEffect {
public:
    Routine Perform(EffectTarget target) override;

    float timeScale = 0.5f;
    float unscaledDuration = 1;
    float unscaledFadeIn = 0;  // seconds until `timeScale` is reached
    float unscaledFadeOut = 0;
    Ref<AudioSnapshot> snapshot;  // audio mix during the effect; may be null

private:
    struct Request;
    static Routine Fade(Ref<Request> request, float from, float to, float duration);

    BOOST_DESCRIBE_CLASS(SlowMotionEffect, (SpecialEffect),
                         (timeScale, unscaledDuration, unscaledFadeIn, unscaledFadeOut, snapshot), (), ())
};

}  // namespace quib
