#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// Plays an effect in its cell if the attack happens. Has no influence on play.
class CE_fx : public AbstractCellEffect {
public:
    void MarkEffect(Context&) override {}
    EffectCheckResult CheckEffect(Context&) override { return EffectCheckResult::ExecuteIncidentally; }
    Routine DoEffect(std::shared_ptr<Context> context) override;

    Effect effect;

private:
    BOOST_DESCRIBE_CLASS(CE_fx, (AbstractCellEffect), (effect), (), ())
};

}  // namespace quib
