#pragma once

#include "battle/enemies/elements/EnemyElement.h"

namespace quib {

/// Heroes who dash into it get hurt, unless that kills it.
class SpikyEnemyElement : public EnemyElement {
public:
    int dashThroughDamage = 0;

protected:
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

private:
    BOOST_DESCRIBE_CLASS(SpikyEnemyElement, (EnemyElement), (dashThroughDamage), (), ())
};

}  // namespace quib
