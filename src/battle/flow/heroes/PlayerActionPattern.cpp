#include "battle/flow/heroes/PlayerActionPattern.h"

#include "battle/flow/attacks/CellEffect.h"  // for the fields of all patterns
#include "battle/grid/modules/EnemyProximityDetectionModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(PlayerActionPattern)

void PlayerActionPattern::MarkAttack(PlannedAttack& attack) {
    ActionPattern::MarkAttack(attack);
    EnemyProximityDetectionModule::UpdateEnemiesToAlert();
}

}  // namespace quib
