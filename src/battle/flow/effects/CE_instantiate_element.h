#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/rendering/GridDropEffect.h"  // for the description

namespace quib {

/// Puts something new into its cell, if it can stand there and nothing blocks it. For what has to arrive in
/// any case, like a star thrown to a hero, use the `dropAtEnd` of a GridDropEffect.
class CE_instantiate_element : public AbstractCellEffect {
public:
    void MarkEffect(Context&) override {}
    EffectCheckResult CheckEffect(Context&) override {
        return isIncidental ? EffectCheckResult::ExecuteIncidentally : EffectCheckResult::AlwaysExecute;
    }
    Routine DoEffect(std::shared_ptr<Context> context) override;

    Ref<CellElement> instantiate;  // a template
    bool isIncidental = false;     // it is no reason to attack
    Ref<GridDropEffect> missile;   // the one that another effect throws there: it lands first

private:
    BOOST_DESCRIBE_CLASS(CE_instantiate_element, (AbstractCellEffect), (instantiate, isIncidental, missile),
                         (), ())
};

}  // namespace quib
