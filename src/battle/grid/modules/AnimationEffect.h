#pragma once

#include "battle/grid/view/AnimationPair.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// An effect that also plays a clip of an element. Its target is the element's AnimationModule.
class AnimationEffect : public Effect {
public:
    EffectContext CreateContext(const EffectTarget& target) override;
    float Perform(EffectContext& context) override;

    AnimationPair animation;
    float animationDelay = 0;  // in seconds after the impact

private:
    BOOST_DESCRIBE_CLASS(AnimationEffect, (Effect), (animation, animationDelay), (), ())
};

}  // namespace quib
