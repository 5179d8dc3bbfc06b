#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {
class LevelRun;
}

/// The turn of the monsters, and of all else that queues for it. In this order:
///
/// - OnEnemyQueueTurn: those that want a turn queue; the highest priority comes first
/// - OnBeforeEnemyTurns
/// - RolloverEnemyTurn of each: what is left of the last turn
/// - all plan, one after the other, and then walk at the same time
/// - OnBeforeEnemyAttacks, even if none are queued
/// - EnemyTurn of each
/// - OnAfterEnemyTurns
namespace quib::EnemyPhase {

Routine Run(Ref<LevelRun> run);

}  // namespace quib::EnemyPhase
