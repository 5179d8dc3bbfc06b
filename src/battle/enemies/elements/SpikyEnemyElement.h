#pragma once

#include "battle/enemies/elements/EnemyElement.h"

namespace quib {

/// Dashing into it hurts, unless it dies of that.
class SpikyEnemyElement : public EnemyElement {
public:
    int dashThroughDamage = 0;

protected:
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

private:
    BOOST_DESCRIBE_CLASS(SpikyEnemyElement, (EnemyElement), (dashThroughDamage), (), ())
};

}  // namespace quib
