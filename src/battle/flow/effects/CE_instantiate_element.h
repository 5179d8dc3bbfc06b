#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/rendering/GridDropEffect.h"  // for BOOST_DESCRIBE_CLASS

namespace quib {

/// Creates an element in its cell, if that isn't blocked and the element can stand there. For things that
/// have to arrive in any case, like a star thrown to a hero, use the `dropAtEnd` of a GridDropEffect.
class CE_instantiate_element : public AbstractCellEffect {
public:
    void MarkEffect(Context&) override {}
    EffectCheckResult CheckEffect(Context&) override {
        return isIncidental ? EffectCheckResult::ExecuteIncidentally : EffectCheckResult::AlwaysExecute;
    }
    Routine DoEffect(std::shared_ptr<Context> context) override;

    Ref<CellElement> instantiate;  // a template
    bool isIncidental = false;     // no reason to attack by itself
    Ref<GridDropEffect> missile;   // thrown there by another effect; has to land first

private:
    BOOST_DESCRIBE_CLASS(CE_instantiate_element, (AbstractCellEffect), (instantiate, isIncidental, missile),
                         (), ())
};

}  // namespace quib
