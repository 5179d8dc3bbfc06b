#pragma once

#include "battle/grid/elements/MovingElement.h"

namespace quib {

/// A heavy cube that hurts anyone it is pushed into. Switches take it for a visitor.
class SpikeCubeElement : public MovingElement {
public:
    ElementKind Kinds() const override { return MovingElement::Kinds() | ElementKind::SpikeCube; }
    DamageResult ReceiveAttack(ElementAttack attack) override {
        return HasAny(attack.damageType, breakableBy) ? MovingElement::ReceiveAttack(attack)
                                                      : DamageResult::Ignored;
    }
    bool CanTraverseDisabledCells() const override { return pushThroughDisabledCells; }

    DamageType breakableBy = DamageType::Regular;  // any of these; regular blows never break it
    bool pushThroughDisabledCells = false;

private:
    BOOST_DESCRIBE_CLASS(SpikeCubeElement, (MovingElement), (breakableBy, pushThroughDisabledCells), (), ())
};

}  // namespace quib
