#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

/// A monster that walks in the enemies' phase. All monsters plan, one after the other; then they walk at the
/// same time, cell by cell.
class IWalksInEnemyTurn {
public:
    /// Plans the turn. Returns whether the monster will walk.
    virtual bool PrepareMove() = 0;
    /// Called when all have planned.
    virtual void OnPathsDecided() = 0;
    /// Called when the monster may start to walk.
    virtual void OnStartMove() = 0;
    /// Asked between steps. A blocked monster is asked again, since others may make way.
    enum class NextMove { Step, Blocked, Finished };
    virtual NextMove CheckNextMove() = 0;
    /// Takes one step.
    virtual Routine MoveOne() = 0;
    /// Called when nobody can move any more and it hasn't arrived.
    virtual void OnEnemyWasBlocked() = 0;

    /// For a boss, called when all have planned: whether he moves the camera himself.
    virtual bool MoveEnemyTurnCamera() { return false; }

    /// Whether it follows others of a group closely.
    virtual bool MovesInGroup() const = 0;

protected:
    virtual ~IWalksInEnemyTurn() = default;
};

}  // namespace quib
