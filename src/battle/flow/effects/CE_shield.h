#pragma once

#include "battle/flow/patterns/SupportEffect.h"

namespace quib {

/// Gives the attacker a shield, or strengthens the one he has. For heroes, the main one wears it for both.
class CE_shield : public SupportEffect {
public:
    void MarkEffect(Context& context) override;
    Routine DoEffect(std::shared_ptr<Context> context) override;

    int ShieldModifier = 0;
    Ref<Object> ShieldModifierFX;

private:
    BOOST_DESCRIBE_CLASS(CE_shield, (SupportEffect), (ShieldModifier, ShieldModifierFX), (), ())
};

}  // namespace quib
