#pragma once

#include <optional>

#include "battle/flow/heroes/IPickup.h"
#include "battle/grid/planning/PlannedPath.h"

namespace quib {

class PlayerElement;
class StepsBuff;

/// The data of a hero's plan for each cell of his path.
struct PlannedStep {
    GridTraversal::Cost cost{0, 0};
    std::vector<Ref<IPickup>> pickups{};  // the ones he will collect there
    Ref<Object> mark{};                   // used by the display of the path
};

/// What a hero will do with his steps in this turn. Steps beyond his own come from the StepsBuff that both
/// heroes share, and return to it when cells are removed from the path.
class HeroPlan : public PlannedPath<PlannedStep> {
public:
    explicit HeroPlan(PlayerElement& hero);

    int RemainingSteps() const;
    /// The steps taken from the buff.
    int ExtraSteps() const { return extraSteps; }
    /// Includes those still in the buff.
    int StepsLeft() const;
    /// Whether the path leads to a pickup, or across an element that may do something.
    bool MeetsSomething() const;
    /// Whether the path ends in a cell that he may only pass.
    bool EndsWhereHeCannotStop() const;
    /// Takes back the cells at the end of the path that he may only pass.
    void EndWhereHeCanStop();

    /// Turns him to this direction at the end of the path, with feedback for the player.
    void TurnTo(glm::ivec2 direction);
    /// Makes him face whoever the player points at, even in a joint attack. Has to be reported as a change of
    /// the path. Ends when a cell is added or removed.
    void AimAt(glm::ivec2 direction);
    bool IsAiming() const { return directionBeforeAiming.has_value(); }
    /// Whether the player has chosen the direction, by turning him or by pointing at a target.
    bool HasOwnDirection() const {
        return HasStartedPlanning() && (IsAiming() || LastChange() == PlanningMode::Direction);
    }
    /// Restores the direction from before AimAt.
    void StopAiming();
    /// If the player has forbidden the joint attack, that still counts when the path ends up as it is now.
    void RememberParting();
    /// Shortens the path to his own cell. The plan continues.
    void ShortenPathToStart();
    /// Resets him as if nothing had been planned.
    void DiscardPlan();
    /// He has walked the path, or was stopped before this node. Unused steps return to the buff.
    void OnPathWalked(std::optional<int> blockedAt);

protected:
    glm::ivec2 DirectionWithoutPlan() const override;

private:
    static StepsBuff* Reserve();
    int CostUpTo(int node) const;
    std::vector<glm::ivec2> Steps() const;
    void ForgetCombination();
    void MakeRoomAgain();

    void MoveStarts(PlannedMove&);
    void ModeChanges(PlannedMove&, PlanningMode);
    void PathChanges(PlannedMove&);
    void MoveFinishes(PlannedMove&, PlanningMode from);
    bool MayAddCell(Cell& cell, glm::ivec2, PlannedStep& step);
    void CellAdded(Cell& cell, glm::ivec2, PlannedStep& step);
    void CellRemoved(Cell& cell, const PlannedStep& step, bool isReset);
    void PlayStepSound(bool isBack);

    PlayerElement& hero;
    int extraSteps = 0;
    std::optional<glm::ivec2> directionBeforeAiming;  // set while he aims
    /// The path for which the player has forbidden the joint attack. Only set while he plans.
    std::optional<std::vector<glm::ivec2>> pathWithoutCombo;
};

}  // namespace quib
