#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

/// A monster that walks in the enemies' phase, as the phase sees it. All plan, one after the other; then all
/// walk at the same time, cell by cell.
class IWalksInEnemyTurn {
public:
    /// Plans its turn. Says whether it will walk.
    virtual bool PrepareMove() = 0;
    /// Called when all have planned.
    virtual void OnPathsDecided() = 0;
    /// It may begin.
    virtual void OnStartMove() = 0;
    /// Asked when it isn't in the middle of a step. A blocked one is asked again, for others may make way.
    enum class NextMove { Step, Blocked, Finished };
    virtual NextMove CheckNextMove() = 0;
    /// Takes one step.
    virtual Routine MoveOne() = 0;
    /// Nobody can move any more, and it has not arrived.
    virtual void OnEnemyWasBlocked() = 0;

    /// For a boss, when all have planned: whether he shows the field himself, in place of the monsters'
    /// camera.
    virtual bool MoveEnemyTurnCamera() { return false; }

    /// Follows others of a group closely.
    virtual bool MovesInGroup() const = 0;

protected:
    virtual ~IWalksInEnemyTurn() = default;
};

}  // namespace quib
