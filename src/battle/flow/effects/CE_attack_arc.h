#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"

namespace quib {

/// Draws an arc from the attacker to its cell while the attack is planned. Requires an AttackArcModule.
class CE_attack_arc : public AbstractCellEffect {
public:
    void MarkEffect(Context& context) override;
    EffectCheckResult CheckEffect(Context&) override { return EffectCheckResult::ExecuteIncidentally; }
    Routine DoEffect(std::shared_ptr<Context>) override { return {}; }

private:
    BOOST_DESCRIBE_CLASS(CE_attack_arc, (AbstractCellEffect), (), (), ())
};

}  // namespace quib
