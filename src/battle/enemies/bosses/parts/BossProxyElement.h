#pragma once

#include "battle/grid/field/CellElement.h"

namespace quib {

/// Another cell of the boss. Passes hits and marks on to him.
class BossProxyElement : public CellElement {
public:
    DamageResult ReceiveAttack(ElementAttack attack) override;

protected:
    void OnAddedToCell() override;

private:
    void CellMarked(CellMark& mark, bool isOn);

    bool forwardingEvent = false;

    BOOST_DESCRIBE_CLASS(BossProxyElement, (CellElement), (), (), ())
};

}  // namespace quib
