#pragma once

#include "battle/flow/patterns/ActionPattern.h"

namespace quib {

/// A hero's attack. While it is planned, marks show which monsters it will wake.
class PlayerActionPattern : public ActionPattern {
public:
    void MarkAttack(ActionPattern::Context& attack) override;

    /// Whether it has a second part, just before the monsters attack. The plan is kept until then.
    virtual bool ActsBeforeEnemyAttacks() const { return false; }
    virtual Routine OnBeforeEnemyAttacks(std::shared_ptr<ActionPattern::Context> /*attack*/) { return {}; }

private:
    BOOST_DESCRIBE_CLASS(PlayerActionPattern, (ActionPattern), (), (), ())
};

}  // namespace quib
