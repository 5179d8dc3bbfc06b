/*
 * Restricts its buffs to targets of the Player kind, naming "PlayerElement" as the missing
 * requirement for others, and lets the attraction config create its buff.
 */
#include "battle/grid/buffs/PlayerBuff.h"

#include "battle/grid/field/CellElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_VALUE(AttractEnemiesBuffConfig, BuffConfiguration)
REGISTER_COMPONENT(AttractEnemiesBuff)

std::string_view PlayerBuffConfig::MissingRequirement(const CellElement& target) const {
    return target.Is(ElementKind::Player) ? "" : "PlayerElement";
}

ElementBuff* AttractEnemiesBuffConfig::AddBuff(CellElement& target) const {
    return &AddNewBuff<AttractEnemiesBuff>(target, *this);
}

}  // namespace quib
