#pragma once

#include "battle/grid/field/CellElement.h"

namespace quib {

/// Only fire hurts it, and only by burning: being set on fire does no damage.
class BurnDamageOnlyElement : public CellElement {
public:
    DamageResult ReceiveAttack(ElementAttack attack) override;

private:
    BOOST_DESCRIBE_CLASS(BurnDamageOnlyElement, (CellElement), (), (), ())
};

}  // namespace quib
