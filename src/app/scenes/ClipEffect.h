#pragma once

#include <string>

#include "presentation/effects/Effect.h"

namespace quib {

/// An effect in which the fighter at which it plays moves, too.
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
