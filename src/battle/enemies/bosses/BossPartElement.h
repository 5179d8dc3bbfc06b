#pragma once

#include <string>

#include "battle/grid/elements/MovingElement.h"

namespace quib {

/// Something of a boss that has a cell of its own: a claw, a tentacle. It dies with him.
class BossPartElement : public MovingElement {
public:
    DamageResult ReceiveAttack(ElementAttack attack) override;

    std::string partName;  // by which his behaviour finds it
    bool onlyDamagedByBoss = false;

private:
    BOOST_DESCRIBE_CLASS(BossPartElement, (MovingElement), (partName, onlyDamagedByBoss), (), ())
};

}  // namespace quib
