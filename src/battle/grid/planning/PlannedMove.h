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

/// What the player is editing: the hero's direction, or his path.
enum class PlanningMode { None, Direction, Movement };
BOOST_DESCRIBE_ENUM(PlanningMode, None, Direction, Movement)

/// Plans with one kind of input: dragging a finger, steering with a stick.
class IPlayerMovementAdapter : public Tracked {
public:
    /// Called when another adapter takes over, or planning ends.
    virtual void OnStopAdapter() = 0;
};

/// The path that a hero will walk when the turn is carried out, and the direction he will face at its end.
/// Adapters start and stop the planning and add cells; PlannedPath adds the owner's data for each cell.
///
/// It doesn't know about steps and their cost: the owner decides which cells are allowed. The adapter has to
/// make sure that they are neighbours.
class PlannedMove : public Tracked {
public:
    explicit PlannedMove(MovingElement& element);

    /// Takes over from another adapter. If this one is already planning, only the mode changes.
    void Start(IPlayerMovementAdapter& newAdapter, PlanningMode newMode);
    /// Keeps the path, so that any adapter can continue it.
    void Stop();
    /// Clears the plan. Unless the hero has walked the path, he turns back to his original direction.
    void Reset(bool appliedPath);

    bool HasStartedPlanning() const { return hasStartedPlanning; }  // since the last Reset
    bool IsPlanning() const { return isPlanning; }
    bool IsPlanningWith(const IPlayerMovementAdapter& one) const { return isPlanning && adapter == &one; }
    IPlayerMovementAdapter* Adapter() const { return adapter.Get(); }
    PlanningMode Mode() const { return mode; }
    void SetMode(PlanningMode value);

    /// The direction the hero will face at the end. (0, 0) before anything was planned.
    glm::ivec2 Direction() const { return direction; }
    void SetDirection(glm::ivec2 value) { direction = value; }

    Multicast<PlannedMove&> OnStartMove;
    Multicast<PlannedMove&, PlanningMode> OnModeChange;
    Multicast<PlannedMove&, PlanningMode> OnFinishMove;  // with the mode in which planning stopped
    Multicast<PlannedMove&> OnPathChanged;               // also of a turn on the spot, and when dropped
    Multicast<PlannedMove&> OnPathApplied;
    Multicast<PlannedMove&> OnReset;

    // The path. It starts with the hero's own cell.

    virtual int PathLength() const = 0;
    virtual Cell& CellForPathNode(int index) const = 0;
    /// For MovingElement::MoveAlongPath.
    std::vector<glm::ivec2> PathCoords() const;
    /// Requires an empty path.
    virtual void BeginPath() = 0;
    /// False if the owner refuses the cell. Requires a path that has begun.
    virtual bool TryToAddCell(Cell& cell, glm::ivec2 direction) = 0;
    bool TryToAddCell(glm::ivec2 coords);
    /// Removes the last cell. The hero then faces `direction`, or, if that is (0, 0), along what is left.
    virtual void InvalidateLastNode(glm::ivec2 direction = {0, 0}) = 0;

    /// Adds cells until the owner refuses one; false if he did. If they lead back onto the path, it is cut
    /// off there. With `revertOnFailure` it is all or nothing. Sets `pathChanged` if the path was touched.
    bool TryToAddPath(std::span<const glm::ivec2> coordinates, bool& pathChanged, bool revertOnFailure);

    /// What the last change was about. None after a reset.
    PlanningMode LastChange() const { return lastChange; }
    void TriggerPathChanged(PlanningMode change);
    /// Removed cells are reported at once. Adapters call this once after adding cells.
    void TriggerPathChangedIfDirty(PlanningMode change);

protected:
    virtual void ClearPath() = 0;
    /// The direction to which the hero returns if the plan is dropped.
    virtual glm::ivec2 DirectionWithoutPlan() const;

    MovingElement& element;  // owns this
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
    glm::ivec2 originalDirection{0};  // the hero's direction before the first change
};

}  // namespace quib
