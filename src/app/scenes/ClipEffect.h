#pragma once

#include <string>

#include "presentation/effects/Effect.h"

namespace quib {

/// An effect that also plays a clip on the fighter it targets.
class ClipEffect : public Effect {
public:
    EffectContext CreateContext(const EffectTarget& target) override;
    float Perform(EffectContext& context) override;

private:
    std::string clip;
    float clipDelay = 0;  // seconds from the impact

    BOOST_DESCRIBE_CLASS(ClipEffect, (Effect), (), (), (clip, clipDelay))
};

}  // namespace quib
