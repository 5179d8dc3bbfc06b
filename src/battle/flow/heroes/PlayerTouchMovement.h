#pragma once

#include <optional>
#include <span>
#include <vector>

#include "battle/flow/heroes/HeroPaths.h"
#include "battle/grid/planning/PlannedMove.h"
#include "engine/routines/Routine.h"

namespace quib {

class Grid;
class PlayerElement;

/// The position of the finger that drags the selected hero.
struct DragEvent {
    glm::vec2 place{0};        // in the plane of the grid's object
    glm::vec2 screenPlace{0};  // in pixels
};

/// Plans with a finger. A short drag turns the hero, a longer one draws his path. When the finger rests, it
/// turns him at the end of the path. Dragged onto a monster, he goes there and strikes it.
class PlayerTouchMovement : public IPlayerMovementAdapter {
public:
    explicit PlayerTouchMovement(PlayerElement& hero) : hero(hero) {}

    // Called by the BattleCommander while this hero is selected.

    /// `taken` is the cell of the figure that the finger has grabbed: the hero or his ghost.
    void OnDragStart(const DragEvent& finger, const Cell& taken);
    void OnDrag(const DragEvent& finger);
    void OnDragEnd(bool isAborted = false);

    void OnStopAdapter() override {}

    /// The vector for one step up on the picture: half the height of a cell. A hero is 2 to 3 steps tall.
    static glm::vec2 UpOnPicture(const Grid& grid);

    // For the displays of a drag.

    glm::vec2 DragTarget() const { return dragTarget; }  // in the plane of the grid's object
    float DragAngle() const { return dragAngle; }        // in degrees, counterclockwise from the right
    float CurrentAngle() const { return currentAngle; }  // the direction the hero faces
    /// How close a turning drag is to drawing a path, from 0 to 1. 1 while drawing one.
    float DirectionToMovement() const { return directionToMovement; }

    // In steps, as long as they look on the screen.
    float directionMinDistance = 0.2f;  // shorter drags do nothing
    float restMinDistance = 0.45f;      // the same after a rest, since a finger rolls when it is lifted
    float directionMaxDistance = 0.8f;  // longer drags draw a path

    float moveCellThreshold = 0.15f;    // how far beyond its edge, in cells, the finger has to leave a cell
    float betweenAngle = 20;            // degrees around each diagonal where both directions may be meant
    float directionAngleThreshold = 5;  // degrees around each diagonal where neither is closer
    float moveTimeout = 1;              // seconds of rest until the finger turns the hero
    float moveTimeoutMinDelta = 5;      // millimetres per second; anything slower is a rest

private:
    /// Where the finger has dragged him.
    struct Pull {
        glm::vec2 fingerMoved{0};  // of the finger, in cells
        glm::vec2 heroMoved{0};    // of the hero, in the plane of the grid's object
        Ref<Cell> figureCell{};    // of the figure under the finger, if any
        glm::vec2 screenPlace{0};  // in pixels
    };

    void Take(const DragEvent& finger, const Cell& taken);
    Pull PullBy(const DragEvent& finger) const;

    void BeginTurning(const Pull& from);
    void Turn(const Pull& pull);
    float LongestTurningDrag(const Pull& pull, float angle) const;
    void TurnTo(glm::ivec2 direction);
    glm::ivec2 IntendedDirection(const Pull& pull) const;
    bool IsSomebodyAhead(glm::ivec2 direction) const;
    Cell* SomebodyAt(const Pull& pull) const;

    void BeginPath();
    void DrawPath(const Pull& pull);
    bool IsStillAtLastCell(glm::vec2 gridPlace, glm::ivec2 coords) const;
    Cell& PathEnd() const;
    std::optional<glm::ivec2> LeadPathTo(Cell& cell);
    HeroPaths::Path ChooseWay(const HeroPaths::Goal& goal);
    bool FreeStepsFor(const HeroPaths::Goal& goal);
    HeroPaths::Path Approach(const HeroPaths::Goal& goal) const;
    std::optional<glm::ivec2> Follow(const HeroPaths::Path& way);
    void RefuseObstacle();

    void StartPlan(PlanningMode mode);
    Pull AfterRest() const;
    Routine Watch();

    PlayerElement& hero;
    glm::vec2 dragStart{0};   // in the plane of the grid's object
    glm::vec2 grabOffset{0};  // from his feet to where he was grabbed; (0, 0) if that was beside him
    Pull start;               // when he was last turned, or the path started
    Pull last;
    Ref<Cell> pathStart;  // the end of the path when the drag started
    Ref<Cell> lastDragCell;
    std::optional<glm::ivec2> obstacle;  // keeps him from following the finger
    bool hasRested = false;              // since the path was drawn
    bool choosesOwnPath = false;         // he chooses his path: the finger crossed an obstacle, or was lifted
    bool continuesPath = false;          // an earlier drag has already given him a path
    bool replacesPath = false;           // he was grabbed at his own cell, so a new path replaces the old one
    bool hasRefused = false;             // since the last change of the path
    float lastMoveTime = 0;
    RoutineHandle watching;
    glm::vec2 dragTarget{0};
    float dragAngle = 0;
    float currentAngle = 0;
    glm::ivec2 firstDirection{0};  // when turning started
    float directionToMovement = 0;
};

}  // namespace quib
