/*
 * Lets the enemy detection update whom to alert whenever an attack is marked, after the marks of
 * the base class are in place.
 */
#include "battle/flow/heroes/PlayerActionPattern.h"

#include "battle/flow/patterns/AbstractCellEffect.h"  // for the fields of all patterns
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(PlayerActionPattern)

void PlayerActionPattern::MarkAttack(ActionPattern::Context& attack) {
    ActionPattern::MarkAttack(attack);
    EnemyProximityDetectionModule::UpdateEnemiesToAlert();
}

}  // namespace quib
