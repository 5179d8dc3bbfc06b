#pragma once

#include <optional>
#include <span>
#include <vector>

#include "battle/flow/heroes/DragEvent.h"
#include "battle/flow/heroes/HeroWays.h"
#include "battle/grid/planning/PlannedMove.h"
#include "engine/routines/Routine.h"

namespace quib {

class PlayerElement;

/// Plans with a finger. A short drag turns the hero; a longer one draws his path, until the finger rests:
/// then it turns him at the end of the path. Who is dragged onto a monster goes there and strikes it.
class PlayerTouchMovement : public IPlayerMovementAdapter {
public:
    explicit PlayerTouchMovement(PlayerElement& hero) : hero(hero) {}

    // The commander calls them while this hero is selected.

    void OnDragStart(const DragEvent& drag);
    void OnDrag(const DragEvent& drag);
    void OnDragEnd(const DragEvent& drag);

    void OnStopAdapter() override {}

    // For what shows the drag.

    glm::vec2 DragTarget() const { return dragTarget; }  // in the plane of the grid's object
    float DragAngle() const { return dragAngle; }        // in degrees, counted from the right
    float CurrentAngle() const { return currentAngle; }  // where the hero looks
    /// 0 to 1: how far a drag that turns is from drawing a path; 1 while it does.
    float DirectionToMovement() const { return directionToMovement; }

    // In steps, as long as they look on the picture.
    float directionMinDistance = 0.2f;  // a shorter drag does nothing
    float restMinDistance = 0.45f;      // nor does this one after a rest: a finger rolls when it is lifted
    float directionMaxDistance = 0.8f;  // a longer one draws a path

    float moveCellThreshold = 0.15f;    // so many cells beyond the edge of one a path reaches the next
    float betweenAngle = 20;            // degrees beside half a right angle: both directions may be meant
    float directionAngleThreshold = 5;  // and there so many that neither is
    float moveTimeout = 1;              // seconds for which the finger may rest
    float moveTimeoutMinDelta = 5;      // millimetres a second: slower is resting

private:
    void BeginTurning(const DragEvent& drag);
    void BeginPath();
    float LongestTug(const DragEvent& drag, float angle) const;
    void Turn(const DragEvent& drag);
    void TurnTo(glm::ivec2 direction);
    glm::ivec2 DirectionMeant(const DragEvent& drag) const;
    bool IsSomebodyAhead(glm::ivec2 direction) const;
    Cell* SomebodyAt(const DragEvent& drag) const;
    void DrawPath(const DragEvent& drag);
    bool IsStillAtLastCell(glm::vec2 gridPlace, glm::ivec2 coords) const;
    Cell& PathEnd() const;
    std::optional<glm::ivec2> LeadPathTo(Cell& cell);
    HeroWays::Way ChooseWay(const HeroWays::Goal& goal);
    HeroWays::Way Approach(const HeroWays::Goal& goal) const;
    std::optional<glm::ivec2> Follow(const HeroWays::Way& way);
    void RefuseObstacle();
    void StartPlan(PlanningMode mode);
    DragEvent AfterRest() const;
    Routine Watch();

    PlayerElement& hero;
    DragEvent start;  // its cell is the end of the path from which the drag goes on
    DragEvent last;
    Ref<Cell> lastDragCell;
    std::optional<glm::ivec2> obstacle;  // that keeps him from following the finger
    bool hasRested = false;              // since the path was drawn
    bool hasOwnWay = false;              // the finger has crossed what he had to go round, or was lifted
    bool goesOn = false;                 // from where an earlier drag has led him
    bool beginsAnew = false;             // his way, if one is drawn: he was taken where he stands
    bool hasRefused = false;             // since the path last changed
    float lastMoveTime = 0;
    RoutineHandle watching;
    glm::vec2 dragTarget{0};
    float dragAngle = 0;
    float currentAngle = 0;
    glm::ivec2 firstDirection{0};  // when the drag began
    float directionToMovement = 0;
};

}  // namespace quib
