#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {
class LevelRun;
}

/// The turn of the monsters, and of everything else that queues for it. In this order:
///
/// - OnEnemyQueueTurn: elements that want a turn queue for it, and are sorted by priority, highest first
/// - OnBeforeEnemyTurns
/// - RolloverEnemyTurn of each: finishes what is left of the last turn
/// - all plan, one after the other, then they walk at the same time
/// - OnBeforeEnemyAttacks, even if nobody has queued
/// - EnemyTurn of each
/// - OnAfterEnemyTurns
namespace quib::EnemyPhase {

Routine Run(Ref<LevelRun> run);

}  // namespace quib::EnemyPhase
