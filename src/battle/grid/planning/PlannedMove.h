#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>
#include <span>
#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"

namespace quib {

class Cell;
class MovingElement;

/// What the player is doing to a plan: turning his hero on the spot, or drawing a path.
enum class PlanningMode { None, Direction, Movement };
BOOST_DESCRIBE_ENUM(PlanningMode, None, Direction, Movement)

/// A way to plan with one kind of device: dragging a finger, steering with a stick.
class IPlayerMovementAdapter : public Tracked {
public:
    /// Another one takes over, or planning is over.
    virtual void OnStopAdapter() = 0;
};

/// The path that a hero will walk when the turn is carried out, and where he will look then. Adapters start
/// and stop it and feed it cells; PlannedPath adds what its owner wants to know of each cell.
///
/// It knows nothing of steps and what they cost: the owner says which cells it may take. The adapter has to
/// see to it that they are neighbours.
class PlannedMove : public Tracked {
public:
    explicit PlannedMove(MovingElement& element);

    /// Takes over from another adapter. If this one plans already, only the mode changes.
    void Start(IPlayerMovementAdapter& newAdapter, PlanningMode newMode);
    /// The path stays: any adapter can go on with it.
    void Stop();
    /// Back to an empty plan. If the hero hasn't walked the path, he looks again where he looked before.
    void Reset(bool appliedPath);

    bool HasStartedPlanning() const { return hasStartedPlanning; }  // since the last Reset
    bool IsPlanning() const { return isPlanning; }
    bool IsPlanningWith(const IPlayerMovementAdapter& one) const { return isPlanning && adapter == &one; }
    IPlayerMovementAdapter* Adapter() const { return adapter.Get(); }
    PlanningMode Mode() const { return mode; }
    void SetMode(PlanningMode value);

    /// Where the hero looks at the end. (0, 0) before anything was planned.
    glm::ivec2 Direction() const { return direction; }
    void SetDirection(glm::ivec2 value) { direction = value; }

    Multicast<PlannedMove&> OnStartMove;
    Multicast<PlannedMove&, PlanningMode> OnModeChange;
    Multicast<PlannedMove&, PlanningMode> OnFinishMove;  // with the mode in which it was stopped
    Multicast<PlannedMove&> OnPathChanged;               // also of a turn on the spot, and if it is given up
    Multicast<PlannedMove&> OnPathApplied;
    Multicast<PlannedMove&> OnReset;

    // The path. Its first cell is the one where the hero stands.

    virtual int PathLength() const = 0;
    virtual Cell& CellForPathNode(int index) const = 0;
    /// For MovingElement::MoveAlongPath.
    std::vector<glm::ivec2> PathCoords() const;
    /// The path must be empty.
    virtual void BeginPath() = 0;
    /// False if the owner refuses it. The path must have begun.
    virtual bool TryToAddCell(Cell& cell, glm::ivec2 direction) = 0;
    bool TryToAddCell(glm::ivec2 coords);
    /// Takes the last cell off. The hero then looks in this direction, or, if it is (0, 0), along what is
    /// left.
    virtual void InvalidateLastNode(glm::ivec2 direction = {0, 0}) = 0;

    /// Adds cells as far as the owner takes them; says whether he took all. Where they come back onto the
    /// path, it is cut off there. With `revertOnFailure` it is all or nothing. Sets `pathChanged` if it
    /// touched the path.
    bool TryToAddPath(std::span<const glm::ivec2> coordinates, bool& pathChanged, bool revertOnFailure);

    /// What the last change was about. None if it has been taken back, or
    /// walked.
    PlanningMode LastChange() const { return lastChange; }
    void TriggerPathChanged(PlanningMode change);
    /// Removed cells are told at once. Adapters tell of added ones with this, once for all of them.
    void TriggerPathChangedIfDirty(PlanningMode change);

protected:
    virtual void ClearPath() = 0;

    MovingElement& element;  // which owns this
    bool pathDirty = false;

private:
    glm::ivec2 LastStep() const;
    bool IsOnPath(const Cell& cell) const;
    void Restore(std::span<Cell* const> cells);

    Ref<IPlayerMovementAdapter> adapter;
    bool hasStartedPlanning = false;
    bool isPlanning = false;
    PlanningMode mode = PlanningMode::None;
    PlanningMode lastChange = PlanningMode::None;
    glm::ivec2 direction{0};
    glm::ivec2 originalDirection{0};  // of the hero, before the first change
};

}  // namespace quib
