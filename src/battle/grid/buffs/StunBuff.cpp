/*
 * Creates the stun buff and hooks it to the event its bearer raises before queueing for a turn.
 */
#include "battle/grid/buffs/StunBuff.h"

#include "battle/grid/field/CellElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_VALUE(StunBuffConfig, BuffConfiguration)
REGISTER_COMPONENT(StunBuff)

ElementBuff* StunBuffConfig::AddBuff(CellElement& target) const {
    return &AddNewBuff<StunBuff>(target, *this);
}

std::string_view StunBuffConfig::MissingRequirement(const CellElement& target) const {
    return dynamic_cast<const IQueuesForEnemyTurn*>(&target) ? "" : "EnemyElement";
}

void StunBuff::ApplyBuff() {
    // The reference cast throws std::bad_cast if the interface is missing, the case that
    // MissingRequirement reports.
    WhileEnabled(dynamic_cast<IQueuesForEnemyTurn&>(*Element()).OnBeforeQueueTurn, &StunBuff::SkipTurn);
    ElementBuff::ApplyBuff();
}

}  // namespace quib
