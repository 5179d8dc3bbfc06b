#include "battle/flow/heroes/PlayerTouchMovement.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/flow/heroes/HeroPaths.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "core/ui/ScreenSizes.h"
#include "engine/basics/Time.h"
#include "input/InputManager.h"

namespace quib {
namespace {

constexpr float secondsUntilRefusal = 0.25f;
constexpr float shortestWay = 0.5f;               // in steps, towards a cell between two directions
constexpr float longestTurningDragThere = 0.92f;  // in steps, when continuing an earlier path

float Length(glm::vec2 vector) {
    return std::hypot(vector.x, vector.y);
}

/// The length in steps, as it looks on the screen: tilted cells that only touch at a corner look closer or
/// farther than they are.
float DistanceSeen(const GridView& view, glm::vec2 way) {
    return Length(view.TransformPoint(way)) / Length(view.TransformPoint({1, 0}));
}

/// From -180 to 180.
float AngleBetween(float from, float to) {
    return std::remainder(to - from, 360.0f);
}

/// The two directions next to an angle.
struct Directions {
    explicit Directions(float angle) : nearest(GridTraversal::DirectionForAngle(angle)) {
        const float nearestAngle = GridTraversal::AngleForDirection(nearest);
        beside = AngleBetween(nearestAngle, angle);
        other = GridTraversal::DirectionForAngle(
            std::remainder(nearestAngle + std::copysign(90.0f, beside), 360.0f));
    }
    glm::ivec2 nearest, other{0};
    float beside = 0;  // the angle from the nearest one, in degrees
};

/// Whether he could be dragged there: the cell is free, and there is nobody to strike in either direction.
bool IsFreePlace(PlayerElement& hero, const Cell& from, glm::ivec2 coords, const Directions& directions) {
    const Grid& grid = from.HomeGrid();
    Cell* place = grid.TryCellAt(coords);
    auto isStruck = [&](glm::ivec2 direction) {
        Cell* next = grid.TryCellAt(from.coords + direction);
        return next && HeroPaths::Goal(hero, *next).IsStrike();
    };
    return place && place != &from && hero.CanTraverseCell(*place) && !isStruck(directions.nearest) &&
           !isStruck(directions.other);
}

}  // namespace

glm::vec2 PlayerTouchMovement::UpOnPicture(const Grid& grid) {
    return grid.View().TransformPoint(glm::vec2(-0.5f, 0.5f) * grid.cellSize);
}

// What the finger holds

void PlayerTouchMovement::OnDragStart(const DragEvent& finger, const Cell& taken) {
    hero.plan.Stop();  // a key plans a little longer than it is pressed
    Take(finger, taken);
    const bool mayTurn = !HasAny(hero.Lock(), PlayerLocking::Rotation);
    if (!mayTurn && HasAny(hero.Lock(), PlayerLocking::Movement)) return hero.RefuseAsLocked();
    start = last = PullBy(finger);
    if (mayTurn)
        BeginTurning(start);
    else
        BeginPath();
}

void PlayerTouchMovement::OnDrag(const DragEvent& finger) {
    if (hero.plan.IsPlanning() && !hero.plan.IsPlanningWith(*this)) return;
    const Pull pull = PullBy(finger);
    if (hero.plan.Mode() == PlanningMode::Direction)
        Turn(pull);
    else if (hero.plan.Mode() == PlanningMode::Movement)
        DrawPath(pull);
    last = pull;
}

void PlayerTouchMovement::OnDragEnd(bool isAborted) {
    if (!isAborted) RefuseObstacle();
    if (hero.plan.IsPlanningWith(*this))
        hero.plan.Stop();
    else if (!hero.plan.IsPlanning())
        hero.plan.SetMode(PlanningMode::None);  // the drag was too short for a plan
}

void PlayerTouchMovement::Take(const DragEvent& finger, const Cell& taken) {
    const Grid& grid = *hero.CurrentGrid();
    dragStart = finger.place;
    grabOffset = dragStart - glm::vec2(grid.LocalPointForCell(taken));
    const glm::vec2 steps = grabOffset / UpOnPicture(grid).y;
    if (std::abs(steps.x) > 1.2f || steps.y < -1 || steps.y > 3.4f) grabOffset = {0, 0};
    continuesPath = hero.plan.PathLength() > 1;
    replacesPath = continuesPath && &taken != hero.GhostOrOwnCell();
}

/// The hero follows the finger, wherever it has grabbed him. If it holds him by the head, he should still get
/// to the cell below the finger, but only roughly: a finger on his belly may just as well mean the cell in
/// which he appears to stand, though less so the farther he is dragged.
PlayerTouchMovement::Pull PlayerTouchMovement::PullBy(const DragEvent& finger) const {
    constexpr float middleOfFigures = 0.65f;
    // He stays above the finger's cell by a part of the height at which he is held. It is limited both in
    // cells and as a share of that height, and shrinks by up to half after the first step.
    constexpr float mostCellsLeft = 0.25f, mostShareLeft = 0.5f, firstStep = 1.1f, lessWhenFar = 0.5f;
    const Grid& grid = *hero.CurrentGrid();
    const GridView& view = grid.View();
    const glm::vec2 way = finger.place - dragStart;
    const float height = std::max(Length(grabOffset), 0.001f);
    const float steps = Length(way) / Length(view.TransformPoint({grid.cellSize, 0}));
    const float left = std::min(mostShareLeft, mostCellsLeft * grid.cellSize / height) *
                       (1 - std::clamp(steps - firstStep, 0.0f, lessWhenFar));
    const glm::vec2 face = finger.place - UpOnPicture(grid) * middleOfFigures;
    return {.fingerMoved = view.InverseTransformPoint(way) / grid.cellSize,
            .heroMoved = way + grabOffset * (1 - left) * std::min(1.0f, Length(way) / grid.cellSize),
            .figureCell = grid.TryCellAt(view.CoordsForLocalPoint(face)),
            .screenPlace = finger.screenPlace};
}

// A short drag turns him

/// Planning only starts once the finger has gone far enough to turn him.
void PlayerTouchMovement::BeginTurning(const Pull& from) {
    start = from;
    hasRested = false;
    firstDirection = hero.GhostOrOwnDirection();
    dragAngle = currentAngle = GridTraversal::AngleForDirection(firstDirection);
    directionToMovement = 0;
    hasRefused = false;
    hero.plan.SetMode(PlanningMode::Direction);
}

void PlayerTouchMovement::Turn(const Pull& pull) {
    const glm::vec2 way = pull.fingerMoved - start.fingerMoved;
    const float distance = DistanceSeen(hero.CurrentGrid()->View(), way);
    const float angle = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    const float longest = LongestTurningDrag(pull, angle);
    directionToMovement =
        std::clamp((distance - directionMinDistance) / (longest - directionMinDistance), 0.0f, 1.0f);
    if (distance < (hasRested ? restMinDistance : directionMinDistance)) return;
    dragAngle = angle;
    if (!hero.plan.IsPlanning()) StartPlan(PlanningMode::Direction);
    if (distance > longest) {
        if (!HasAny(hero.Lock(), PlayerLocking::Movement)) {
            TurnTo(IntendedDirection(pull));
            BeginPath();
            return DrawPath(pull);
        }
        if (!std::exchange(hasRefused, true)) hero.RefuseAsLocked();
    }
    TurnTo(IntendedDirection(pull));
}

/// In steps; a longer drag draws a path. Between two directions there are cells, and a hero held by the belly
/// soon hovers above one, so there a path starts earlier. But after an earlier drag, a short one turns him
/// rather than adding a step. Held by the feet, he stays under the finger.
float PlayerTouchMovement::LongestTurningDrag(const Pull& pull, float angle) const {
    const Grid& grid = *hero.CurrentGrid();
    const GridView& view = grid.View();
    const glm::vec2 feet = view.InverseTransformPoint(pull.heroMoved) / grid.cellSize;
    if (DistanceSeen(view, feet - pull.fingerMoved) < 0.1f) return directionMaxDistance;
    const Directions directions(angle);
    if (hasRested || std::abs(directions.beside) < 45 - betweenAngle)
        return continuesPath && !replacesPath ? longestTurningDragThere : directionMaxDistance;
    const Cell& from = replacesPath ? *hero.MainCell() : PathEnd();
    const glm::vec2 led = pull.heroMoved - start.heroMoved + glm::vec2(grid.LocalPointForCell(from));
    const bool isPlace = IsFreePlace(hero, from, view.CoordsForLocalPoint(led), directions);
    return isPlace ? shortestWay : directionMaxDistance;
}

void PlayerTouchMovement::TurnTo(glm::ivec2 direction) {
    currentAngle = GridTraversal::AngleForDirection(direction);
    hero.plan.TurnTo(direction);
}

/// On the screen two directions point right and two point up. Between them, the finger means the direction
/// with somebody to strike, or the one to which it has already turned him. If he was facing one of them
/// before, it means the other one.
glm::ivec2 PlayerTouchMovement::IntendedDirection(const Pull& pull) const {
    const glm::ivec2 place = PathEnd().coords;
    const Cell* met = SomebodyAt(pull);
    if (met && met != start.figureCell && GridTraversal::ManhattanDistance(place, met->coords) == 1)
        return met->coords - place;

    const auto [nearest, other, beside] = Directions(dragAngle);
    if (std::abs(beside) < 45 - betweenAngle) return nearest;
    const bool isNearestStruck = IsSomebodyAhead(nearest), isOtherStruck = IsSomebodyAhead(other);
    if (isNearestStruck != isOtherStruck) return isNearestStruck ? nearest : other;
    const glm::ivec2 now = hero.plan.Direction();
    if (now != firstDirection) return now == other ? other : nearest;
    const bool isBetween = isNearestStruck || std::abs(beside) > 45 - directionAngleThreshold;
    return now == nearest && isBetween ? other : nearest;
}

bool PlayerTouchMovement::IsSomebodyAhead(glm::ivec2 direction) const {
    constexpr int reach = 3;
    const Cell& place = PathEnd();
    for (int i = 1; i <= reach; ++i) {
        Cell* cell = place.HomeGrid().TryCellAt(place.coords + direction * i);
        if (!cell) return false;
        if (HeroPaths::Goal(hero, *cell).IsStrike()) return true;
        if (!hero.CanTraverseCell(*cell)) return false;
    }
    return false;
}

/// A finger points at a figure's face, which is drawn over the cell behind.
Cell* PlayerTouchMovement::SomebodyAt(const Pull& pull) const {
    Cell* cell = pull.figureCell.Get();
    const bool isOther = cell && cell != hero.MainCell() && cell != hero.GhostOrOwnCell();
    return isOther && HeroPaths::Goal(hero, *cell).IsStrike() ? cell : nullptr;
}

// A longer drag leads him

void PlayerTouchMovement::BeginPath() {
    if (!hero.plan.IsPlanning()) StartPlan(PlanningMode::Movement);
    hero.plan.SetMode(PlanningMode::Movement);
    if (std::exchange(replacesPath, false)) {
        hero.plan.ShortenPathToStart();
        continuesPath = false;
    }
    lastDragCell = nullptr;
    obstacle.reset();
    choosesOwnPath = std::exchange(continuesPath, false);
    hasRefused = false;
    lastMoveTime = World::Current().time.Now();
    directionToMovement = 1;
    InputManager::Rumble(RumbleLibrary::Preset::MediumImpact);
    if (hero.plan.PathLength() == 0) hero.plan.BeginPath();
    pathStart = &PathEnd();
}

void PlayerTouchMovement::DrawPath(const Pull& pull) {
    const Time& time = World::Current().time;
    const float speed = Length(pull.screenPlace - last.screenPlace) / std::max(time.Delta(), 0.016f);
    if (speed > MillimetersToPixels(moveTimeoutMinDelta, 72)) lastMoveTime = time.Now();

    const Grid& grid = *hero.CurrentGrid();
    dragTarget = pull.heroMoved - start.heroMoved + glm::vec2(grid.LocalPointForCell(*pathStart));
    const glm::vec2 gridPlace = grid.View().InverseTransformPoint(dragTarget) / grid.cellSize;
    Cell* const met = SomebodyAt(pull);
    const glm::ivec2 coords = met ? met->coords : grid.View().CoordsForLocalPoint(dragTarget);
    Cell* cell = grid.TryCellAt(coords);
    if ((cell && lastDragCell == cell) || (!met && IsStillAtLastCell(gridPlace, coords))) return;
    if (!cell) {
        obstacle = coords;
        return;
    }
    if (lastDragCell || cell != pathStart) lastDragCell = cell;  // so the first step only takes half a cell
    const Cell& end = PathEnd();
    const glm::ivec2 direction = hero.plan.Direction();
    obstacle = LeadPathTo(HeroPaths::IntendedCell(hero, PathEnd(), *cell));
    if (&PathEnd() != &end || hero.plan.Direction() != direction) {
        hasRefused = false;
        InputManager::Rumble(RumbleLibrary::Preset::Selection);
    }
    hero.plan.TriggerPathChangedIfDirty(PlanningMode::Movement);
}

/// Keeps a finger on the edge between two cells from switching back and forth.
bool PlayerTouchMovement::IsStillAtLastCell(glm::vec2 gridPlace, glm::ivec2 coords) const {
    if (!lastDragCell || GridTraversal::ManhattanDistance(lastDragCell->coords, coords) != 1) return false;
    const glm::vec2 offset = gridPlace - glm::vec2(lastDragCell->coords);
    const float reach = 0.5f + moveCellThreshold;
    return std::abs(offset.x) <= reach && std::abs(offset.y) <= reach;
}

Cell& PlayerTouchMovement::PathEnd() const {
    const int length = hero.plan.PathLength();
    return length > 0 ? hero.plan.CellForPathNode(length - 1) : *hero.MainCell();
}

/// Returns the cell on his way that he can't enter, if any.
std::optional<glm::ivec2> PlayerTouchMovement::LeadPathTo(Cell& cell) {
    HeroPlan& plan = hero.plan;
    Cell& end = PathEnd();
    const int distance = GridTraversal::ManhattanDistance(end.coords, cell.coords);
    if (distance == 0) {
        plan.StopAiming();
        return {};
    }
    if (plan.PathLength() > 1 && &plan.CellForPathNode(plan.PathLength() - 2) == &cell) {
        plan.InvalidateLastNode(end.coords - cell.coords);  // he steps back without turning around
        return {};
    }
    const HeroPaths::Goal goal(hero, cell);
    if (distance > 1 || goal.IsBeside()) choosesOwnPath = true;
    if (!choosesOwnPath) {
        if (plan.TryToAddCell(cell.coords)) return {};
        choosesOwnPath = FreeStepsFor(goal);
        if (!choosesOwnPath) return cell.coords;
    }
    const auto obstacleAhead = Follow(ChooseWay(goal));
    if (const auto direction = goal.DirectionFrom(PathEnd())) plan.AimAt(*direction);
    if (goal.IsReachedFrom(PathEnd())) return {};
    return obstacleAhead ? obstacleAhead : GridTraversal::DirectPath(PathEnd().coords, cell.coords)[1];
}

/// Continues from the end of his path. But where he hasn't been led cell by cell, he may choose his own path:
/// he goes straight from his own cell if that is shorter and he misses no pickups. If he could have struck
/// from his own cell, he was led away on purpose.
HeroPaths::Path PlayerTouchMovement::ChooseWay(const HeroPaths::Goal& goal) {
    HeroPlan& plan = hero.plan;
    const HeroPaths::Path way = goal.PathFrom(PathEnd()), path = plan.PathCoords();
    const bool goesBack = std::ranges::find(path, goal.Coords()) != path.end();
    if (path.size() > 1 && way.size() != 1 && !goesBack && !plan.MeetsSomething()) {
        const HeroPaths::Path straight = goal.PathFrom(plan.CellForPathNode(0));
        const int steps = HeroPaths::StepsOf(hero, path) + HeroPaths::StepsOf(hero, way);
        if (straight.size() > 1 && (way.empty() || HeroPaths::StepsOf(hero, straight) < steps)) {
            plan.ShortenPathToStart();
        }
    }
    FreeStepsFor(goal);
    return Approach(goal);
}

/// The path so far may have used the steps that he needs to get there: then he takes back as few of them as
/// he can. Returns whether he has enough now.
bool PlayerTouchMovement::FreeStepsFor(const HeroPaths::Goal& goal) {
    HeroPlan& plan = hero.plan;
    const HeroPaths::Path path = plan.PathCoords();
    int left = plan.StepsLeft();
    for (int kept = plan.PathLength(); kept > 0; --kept) {
        const HeroPaths::Path way = goal.PathFrom(plan.CellForPathNode(kept - 1));
        if (!way.empty() && HeroPaths::StepsOf(hero, way) <= left) {
            while (plan.PathLength() > kept)
                plan.InvalidateLastNode();
            return true;
        }
        if (kept > 1) left += HeroPaths::StepsOf(hero, {path[kept - 2], path[kept - 1]});
    }
    return false;
}

/// He makes no detour for a target that he can't reach in this turn.
HeroPaths::Path PlayerTouchMovement::Approach(const HeroPaths::Goal& goal) const {
    const HeroPaths::Path way = goal.PathFrom(PathEnd()), straight = goal.StraightPathFrom(PathEnd());
    const int left = hero.plan.StepsLeft();
    if (way.empty()) return straight;
    if (HeroPaths::StepsOf(hero, way) <= left) return way;
    auto distanceAfter = [&](HeroPaths::Path walked) {
        while (HeroPaths::StepsOf(hero, walked) > left)
            walked.pop_back();
        return GridTraversal::ManhattanDistance(walked.back(), goal.Coords());
    };
    // For a cell he also leaves one that is just as near, since he can continue in the next turn.
    const int atMost = goal.IsBeside() ? distanceAfter(straight) : distanceAfter({PathEnd().coords});
    return distanceAfter(way) > atMost ? straight : way;
}

/// Leads him as far as he can get and stay, so nothing changes when the finger is lifted. Returns the next
/// cell of the way, if he doesn't reach its end.
std::optional<glm::ivec2> PlayerTouchMovement::Follow(const HeroPaths::Path& way) {
    bool hasChanged = false;
    hero.plan.TryToAddPath(std::span(way).subspan(1), hasChanged, false);
    hero.plan.EndWhereHeCanStop();
    const auto reached = std::ranges::find(way, PathEnd().coords);
    return way.end() - reached > 1 ? std::optional(reached[1]) : std::nullopt;
}

/// Only once, however far the finger continues.
void PlayerTouchMovement::RefuseObstacle() {
    const auto refused = std::exchange(obstacle, std::nullopt);
    if (refused && !std::exchange(hasRefused, true)) hero.Refuse(*refused);
}

// The plan, and a finger that rests

void PlayerTouchMovement::StartPlan(PlanningMode mode) {
    const glm::ivec2 direction = hero.GhostOrOwnDirection();
    hero.plan.Start(*this, mode);
    hero.plan.SetDirection(direction);
    if (!watching.IsRunning()) hero.Start(Watch(), watching);
}

/// The reference point for continuing after a rest, since the finger needn't rest in the middle of a cell.
PlayerTouchMovement::Pull PlayerTouchMovement::AfterRest() const {
    const Grid& grid = *hero.CurrentGrid();
    Pull rest = last;
    const bool isThere = grid.View().CoordsForLocalPoint(dragTarget) == PathEnd().coords;
    if (isThere) rest.heroMoved -= dragTarget - glm::vec2(grid.LocalPointForCell(PathEnd()));
    return rest;
}

/// When a finger rests while drawing a path, it turns the hero from then on.
Routine PlayerTouchMovement::Watch() {
    while (hero.plan.IsPlanningWith(*this)) {
        const float resting = World::Current().time.Now() - lastMoveTime;
        if (resting > secondsUntilRefusal) RefuseObstacle();  // the finger isn't just passing by
        if (hero.plan.Mode() == PlanningMode::Movement && resting > moveTimeout &&
            !HasAny(hero.Lock(), PlayerLocking::Rotation)) {
            InputManager::Rumble(RumbleLibrary::Preset::MediumImpact);
            BeginTurning(AfterRest());
            hasRested = true;
        }
        co_await NextFrame();
    }
}

}  // namespace quib
