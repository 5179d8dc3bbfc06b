#pragma once

#include "battle/grid/elements/DyingElement.h"

namespace quib {

/// Dirt of all kinds, removed only by cleaning. Cleaning attacks aim at it if there is nothing better.
class CleanableElement : public DyingElement {
public:
    Blocking BlockingForElement(CellElement& element, DamageType damageType) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

private:
    BOOST_DESCRIBE_CLASS(CleanableElement, (DyingElement), (), (), ())
};

}  // namespace quib
