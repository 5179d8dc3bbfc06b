#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/field/CellElement.h"

namespace quib {

/// Puts something new into its cell, unless one of those stands there that block it.
class CE_instantiate_element : public AbstractCellEffect {
public:
    void MarkEffect(Context&) override {}
    EffectCheckResult CheckEffect(Context&) override {
        return isIncidental ? EffectCheckResult::ExecuteIncidentally : EffectCheckResult::AlwaysExecute;
    }
    Routine DoEffect(std::shared_ptr<Context> context) override;

    Ref<CellElement> instantiate;  // a template
    bool isIncidental = false;     // it is no reason to attack
    float delay = 0;               // in seconds, for what has to fly there first

private:
    BOOST_DESCRIBE_CLASS(CE_instantiate_element, (AbstractCellEffect), (instantiate, isIncidental, delay), (), ())
};

}  // namespace quib
