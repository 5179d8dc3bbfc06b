#pragma once

#include "battle/flow/attacks/CellEffect.h"

namespace quib {

/// Draws an arc from the attacker to its cell while the attack is planned, if he has an AttackArcModule.
class AttackArcEffect : public CellEffect {
public:
    void MarkEffect(AttackCell& cell) override;
    Outcome CheckEffect(AttackCell&) override { return Outcome::ExecuteIncidentally; }
    Routine DoEffect(std::shared_ptr<AttackCell>) override { return {}; }

private:
    BOOST_DESCRIBE_CLASS(AttackArcEffect, (CellEffect), (), (), ())
};

/// Something that is only seen and heard in its cell, if the attack happens.
class ShownInCell : public CellEffect {
public:
    void MarkEffect(AttackCell&) override {}
    Outcome CheckEffect(AttackCell&) override { return Outcome::ExecuteIncidentally; }
    Routine DoEffect(std::shared_ptr<AttackCell> cell) override;

    Effect effect;

private:
    BOOST_DESCRIBE_CLASS(ShownInCell, (CellEffect), (effect), (), ())
};

}  // namespace quib
