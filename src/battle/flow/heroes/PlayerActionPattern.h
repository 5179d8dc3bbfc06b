#pragma once

#include "battle/flow/patterns/ActionPattern.h"

namespace quib {

/// An attack of a hero. While it is planned, marks show which monsters it will wake.
class PlayerActionPattern : public ActionPattern {
public:
    void MarkAttack(ActionPattern::Context& attack) override;

    /// It has a second part, just before the monsters attack: until then the plan is kept.
    virtual bool ActsBeforeEnemyAttacks() const { return false; }
    virtual Routine OnBeforeEnemyAttacks(std::shared_ptr<ActionPattern::Context> /*attack*/) { return {}; }

private:
    BOOST_DESCRIBE_CLASS(PlayerActionPattern, (ActionPattern), (), (), ())
};

}  // namespace quib
