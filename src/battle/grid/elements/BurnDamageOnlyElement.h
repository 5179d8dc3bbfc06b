#pragma once

#include "battle/grid/field/CellElement.h"

namespace quib {

/// Only fire hurts it. Setting it on fire does not; burning does.
class BurnDamageOnlyElement : public CellElement {
public:
    DamageResult ReceiveAttack(ElementAttack attack) override;

private:
    BOOST_DESCRIBE_CLASS(BurnDamageOnlyElement, (CellElement), (), (), ())
};

}  // namespace quib
