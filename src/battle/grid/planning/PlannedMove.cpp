/*
 * Runs the life of a plan: Start gives it to an adapter, Stop lets the adapter go but keeps the
 * path, and Reset drops the path as well. TryToAddPath edits the path through the virtual methods,
 * which store the cells and ask the owner. Adding cells only marks the path dirty, so the caller
 * reports it afterwards with TriggerPathChangedIfDirty.
 */
#include "battle/grid/planning/PlannedMove.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "core/collections/PooledList.h"
#include "engine/log/Log.h"
#include "input/InputManager.h"

namespace quib {

PlannedMove::PlannedMove(MovingElement& element) : element(element) {}

glm::ivec2 PlannedMove::DirectionWithoutPlan() const {
    return element.Direction();
}

void PlannedMove::Start(IPlayerMovementAdapter& newAdapter, PlanningMode newMode) {
    if (!IsPlanningWith(newAdapter)) {
        Stop();
        adapter = &newAdapter;
        hasStartedPlanning = isPlanning = true;
        OnStartMove(*this);
        // Only Reset sets this back to (0, 0), so a second adapter that continues the plan doesn't
        // overwrite the direction from before it.
        if (originalDirection == glm::ivec2(0)) originalDirection = DirectionWithoutPlan();
        InputManager::Rumble(RumbleLibrary::Preset::Selection);
    }
    SetMode(newMode);
}

void PlannedMove::Stop() {
    if (!isPlanning && mode == PlanningMode::None) return;
    // Saved now, because SetMode clears the mode before OnFinishMove needs it.
    const PlanningMode stoppedMode = mode;
    if (adapter) adapter->OnStopAdapter();
    isPlanning = false;
    SetMode(PlanningMode::None);
    adapter = nullptr;
    OnFinishMove(*this, stoppedMode);
}

void PlannedMove::Reset(bool appliedPath) {
    if (!hasStartedPlanning) return;
    // Comes before ClearPath, so that listeners of OnFinishMove still see the path.
    if (isPlanning) Stop();
    ClearPath();
    hasStartedPlanning = false;
    lastChange = PlanningMode::None;
    if (!appliedPath && originalDirection != glm::ivec2(0)) element.SetDirection(originalDirection);
    direction = originalDirection = {0, 0};
    (appliedPath ? OnPathApplied : OnPathChanged)(*this);
    OnReset(*this);
}

void PlannedMove::SetMode(PlanningMode value) {
    if (value == mode) return;
    mode = value;
    OnModeChange(*this, value);
}

void PlannedMove::TriggerPathChanged(PlanningMode change) {
    if (change != PlanningMode::None) lastChange = change;
    OnPathChanged(*this);
}

void PlannedMove::TriggerPathChangedIfDirty(PlanningMode change) {
    // The flag is cleared before the listeners run, so a listener that calls this again causes no
    // second report.
    if (std::exchange(pathDirty, false)) TriggerPathChanged(change);
}

std::vector<glm::ivec2> PlannedMove::PathCoords() const {
    std::vector<glm::ivec2> coords;
    for (int i = 0; i < PathLength(); ++i)
        coords.push_back(CellForPathNode(i).coords);
    return coords;
}

bool PlannedMove::TryToAddCell(glm::ivec2 coords) {
    Cell* cell = CellForPathNode(0).HomeGrid().TryCellAt(coords);
    // From a last cell (2, 3), the coords (2, 4) give the direction (0, 1).
    return cell && TryToAddCell(*cell, coords - CellForPathNode(PathLength() - 1).coords);
}

bool PlannedMove::TryToAddPath(std::span<const glm::ivec2> coordinates, bool& pathChanged,
                               bool revertOnFailure) {
    PooledList<Cell*> oldPath;
    for (int i = 0; i < PathLength(); ++i)
        oldPath.push_back(&CellForPathNode(i));

    for (glm::ivec2 coords : coordinates) {
        const Cell* cell = CellForPathNode(0).HomeGrid().TryCellAt(coords);
        if (cell && PathLength() > 1 && IsOnPath(*cell)) {
            // With a path A B C D, going to B removes D, then C. LastStep is taken before each
            // removal, so the hero ends up on B facing C.
            while (&CellForPathNode(PathLength() - 1) != cell)
                InvalidateLastNode(LastStep());
        } else if (!TryToAddCell(coords)) {
            if (revertOnFailure) Restore(oldPath);
            // Restore may remove cells and add them again, so the path counts as touched even if
            // it ends up the same.
            pathChanged |= revertOnFailure;
            return false;
        }
        pathChanged = true;
    }
    return true;
}

glm::ivec2 PlannedMove::LastStep() const {
    return CellForPathNode(PathLength() - 1).coords - CellForPathNode(PathLength() - 2).coords;
}

bool PlannedMove::IsOnPath(const Cell& cell) const {
    for (int i = 0; i < PathLength(); ++i)
        if (&CellForPathNode(i) == &cell) return true;
    return false;
}

/// The owner has to accept the cells again, since its data for them was removed with them.
void PlannedMove::Restore(std::span<Cell* const> cells) {
    // The first cell stays, since BeginPath put it there without asking the owner.
    while (PathLength() > 1)
        InvalidateLastNode();
    for (size_t i = 1; i < cells.size(); ++i)
        if (!TryToAddCell(*cells[i], cells[i]->coords - cells[i - 1]->coords))
            return LogWarning("Could not to restore path after failing to add path segement");
}

}  // namespace quib
