#pragma once

#include <optional>

#include "battle/flow/heroes/IPickup.h"
#include "battle/grid/planning/PlannedPath.h"

namespace quib {

class PlayerElement;
class StepsBuff;

/// What a hero's plan knows of each cell of his path.
struct PlannedStep {
    GridTraversal::Cost cost{0, 0};
    std::vector<Ref<IPickup>> pickups{};  // that he will collect there
    Ref<Object> mark{};                   // for the display of the path
};

/// What a hero will do with his steps this turn. He has some each turn; what is beyond that comes from the
/// StepsBuff that both heroes share, and goes back there with each cell that is taken off the path.
class HeroPlan : public PlannedPath<PlannedStep> {
public:
    explicit HeroPlan(PlayerElement& hero);

    int RemainingSteps() const;
    /// The steps that come from the buff.
    int ExtraSteps() const { return extraSteps; }
    /// With those that the buff would still give.
    int StepsLeft() const;
    /// On his way he collects something, or comes over something that may do something.
    bool MeetsSomething() const;
    /// Where the path ends he may only pass.
    bool EndsWhereHeCannotStop() const;

    /// He looks there at the end. The player feels it.
    void TurnTo(glm::ivec2 direction);
    /// He is to strike whom the player points at, even if he and the other one will attack together. Report
    /// it as a change of the path, which ends it.
    void AimAt(glm::ivec2 direction);
    bool IsAiming() const { return lookedBeforeAiming.has_value(); }
    /// The player has turned him there, or wants somebody there to be struck.
    bool HasOwnDirection() const {
        return HasStartedPlanning() && (IsAiming() || LastChange() == PlanningMode::Direction);
    }
    /// He looks where he did before.
    void AimNoMore();
    /// To where he stands. The plan goes on.
    void TakePathBack();
    /// Leaves him as if nothing had been planned.
    void GiveUp();
    /// He has walked it, or was stopped before this node. Steps he hasn't taken go back to the buff.
    void WasWalked(std::optional<int> blockedAt);

private:
    static StepsBuff* Reserve();
    int CostUpTo(int node) const;
    void EndWhereHeCanStop();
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
    std::optional<glm::ivec2> lookedBeforeAiming;  // while he aims
};

}  // namespace quib
