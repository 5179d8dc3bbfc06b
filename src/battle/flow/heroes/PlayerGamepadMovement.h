#pragma once

#include "battle/grid/planning/PlannedMove.h"
#include "engine/routines/Routine.h"

namespace quib {

class PlayerElement;

/// Plans with a stick or keys: walking draws the path, rotating turns the hero on the spot. Planning
/// continues while either is held, and a little longer.
class PlayerGamepadMovement : public IPlayerMovementAdapter {
public:
    explicit PlayerGamepadMovement(PlayerElement& hero) : hero(hero) {}

    /// A direction along the grid. If he can't go there, he turns; if he already faces it, he refuses.
    void OnMove(glm::ivec2 direction);
    void OnMoveEnd() { moving.isHeld = false; }
    void OnRotate(glm::ivec2 direction);
    void OnRotateEnd() { rotating.isHeld = false; }

    void OnStopAdapter() override { moving = rotating = {}; }

    // How long planning continues in seconds, even if the input is held for less.
    float minMoveDuration = 0.5f;
    float minRotateDuration = 0.5f;

private:
    struct Input {
        bool IsActive(float minDuration) const;

        bool isHeld = false;
        double since = -1000;
    };

    void Hold(Input& input);
    void RefuseAsLocked(Input& input);
    bool Step(glm::ivec2 direction);
    bool AimAt(glm::ivec2 direction);
    Routine FollowInputs();

    PlayerElement& hero;
    Input moving, rotating;
    RoutineHandle following;
};

}  // namespace quib
