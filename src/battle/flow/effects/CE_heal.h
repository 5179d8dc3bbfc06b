#pragma once

#include "battle/flow/patterns/SupportEffect.h"

namespace quib {

/// Heals the attacker, and everybody who shares his hitpoints.
class CE_heal : public SupportEffect {
public:
    void MarkEffect(Context& context) override;
    Routine DoEffect(std::shared_ptr<Context> context) override;

    int HPModifier = 0;
    Ref<Object> HPModifierFX;

private:
    BOOST_DESCRIBE_CLASS(CE_heal, (SupportEffect), (HPModifier, HPModifierFX), (), ())
};

}  // namespace quib
