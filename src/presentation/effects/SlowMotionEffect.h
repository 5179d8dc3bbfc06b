#pragma once

#include <boost/describe/class.hpp>

#include "engine/sound/AudioSnapshot.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

/// Slows the game's time down for a moment. Its own seconds are those of the player.
class SlowMotionEffect : public SpecialEffect {
public:
    Routine Perform(EffectTarget target) override;

    float timeScale = 0.5f;
    float unscaledDuration = 1;
    float unscaledFadeIn = 0;  // until the time runs that slowly
    float unscaledFadeOut = 0;
    Ref<AudioSnapshot> snapshot;  // how the game sounds meanwhile, if not as before

private:
    struct Request;
    static Routine Fade(Ref<Request> request, float from, float to, float duration);

    BOOST_DESCRIBE_CLASS(SlowMotionEffect, (SpecialEffect),
                         (timeScale, unscaledDuration, unscaledFadeIn, unscaledFadeOut, snapshot), (), ())
};

}  // namespace quib
