/*
 * Declares a buff that cancels its bearer's turns by answering the event raised before queueing.
 */
#pragma once

#include "battle/grid/elements/IQueuesForEnemyTurn.h"
#include "battle/grid/field/ElementBuff.h"

namespace quib {

struct StunBuffConfig : BuffConfiguration {
    ElementBuff* AddBuff(CellElement& target) const override;
    std::string_view MissingRequirement(const CellElement& target) const override;

    BOOST_DESCRIBE_CLASS(StunBuffConfig, (BuffConfiguration), (), (), ())
};

/// Makes a monster skip its turns.
class StunBuff : public ElementBuff {
public:
    const StunBuffConfig& Configuration() const override { return config; }

    StunBuffConfig config;

protected:
    void ApplyBuff() override;

private:
    // The arguments arrive by reference, so the flag is visible to whoever raised the event. This
    // listener sets it and never clears it.
    void SkipTurn(EnemyQueueTurnEventArgs& turn) { turn.skipTurn = true; }

    BOOST_DESCRIBE_CLASS(StunBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
