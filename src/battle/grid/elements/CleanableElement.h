#pragma once

#include "battle/grid/elements/DyingElement.h"

namespace quib {

/// Dirt of all kinds: only cleaning takes it away. Cleaning attacks go for it if there is nothing better.
class CleanableElement : public DyingElement {
public:
    Blocking BlockingForElement(CellElement& element, DamageType damageType) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

private:
    BOOST_DESCRIBE_CLASS(CleanableElement, (DyingElement), (), (), ())
};

}  // namespace quib
