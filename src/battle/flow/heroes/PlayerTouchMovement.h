#pragma once

#include <optional>
#include <span>
#include <vector>

#include "battle/flow/heroes/HeroWays.h"
#include "battle/grid/planning/PlannedMove.h"
#include "engine/routines/Routine.h"

namespace quib {

class Grid;
class PlayerElement;

/// Where the finger is that drags the selected hero.
struct DragEvent {
    glm::vec2 place{0};        // in the plane of the grid's object
    glm::vec2 screenPlace{0};  // in pixels
};

/// Plans with a finger. A short drag turns the hero; a longer one draws his path, until the finger rests:
/// then it turns him at the end of the path. Dragged onto a monster, he goes there and strikes it.
class PlayerTouchMovement : public IPlayerMovementAdapter {
public:
    explicit PlayerTouchMovement(PlayerElement& hero) : hero(hero) {}

    // The commander calls them while this hero is selected.

    /// It has taken the figure in this cell: him, or his ghost.
    void OnDragStart(const DragEvent& finger, const Cell& taken);
    void OnDrag(const DragEvent& finger);
    void OnDragEnd(bool isAborted = false);

    void OnStopAdapter() override {}

    /// What a step up on the picture is: half the height of a cell. A hero is twice to three times as tall.
    static glm::vec2 UpOnPicture(const Grid& grid);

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
    /// To where a finger has led him.
    struct Pull {
        glm::vec2 way{0};          // that of the finger, in cells
        glm::vec2 led{0};          // his own, in the plane of the grid's object
        Ref<Cell> figureCell{};    // of the figure under the finger, if there is one
        glm::vec2 screenPlace{0};  // in pixels
    };

    void Take(const DragEvent& finger, const Cell& taken);
    Pull PullBy(const DragEvent& finger) const;

    void BeginTurning(const Pull& from);
    void Turn(const Pull& pull);
    float LongestTug(const Pull& pull, float angle) const;
    void TurnTo(glm::ivec2 direction);
    glm::ivec2 DirectionMeant(const Pull& pull) const;
    bool IsSomebodyAhead(glm::ivec2 direction) const;
    Cell* SomebodyAt(const Pull& pull) const;

    void BeginPath();
    void DrawPath(const Pull& pull);
    bool IsStillAtLastCell(glm::vec2 gridPlace, glm::ivec2 coords) const;
    Cell& PathEnd() const;
    std::optional<glm::ivec2> LeadPathTo(Cell& cell);
    HeroWays::Way ChooseWay(const HeroWays::Goal& goal);
    HeroWays::Way Approach(const HeroWays::Goal& goal) const;
    std::optional<glm::ivec2> Follow(const HeroWays::Way& way);
    void RefuseObstacle();

    void StartPlan(PlanningMode mode);
    Pull AfterRest() const;
    Routine Watch();

    PlayerElement& hero;
    glm::vec2 dragStart{0};  // in the plane of the grid's object
    glm::vec2 grip{0};       // from his feet to where he was taken, there; none if that was beside him
    Pull start;              // when he was last turned, or his path begun
    Pull last;
    Ref<Cell> pathStart;  // the end of the path from which the drag goes on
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
