#include "app/player/SimplePlayer.h"

#include <algorithm>
#include <map>

#include "app/player/DistanceMap.h"
#include "app/player/LevelTasks.h"
#include "battle/elements/exits/DestinationElement.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {

static std::vector<Cell*> CellsOfMonsters(const Battleground& battle) {
    std::vector<Cell*> cells;
    for (const Ref<CellElement>& element : battle.AllElements())
        if (element->MainCell() && element->Hitpoints() &&
            Battleground::ElementCountsAsEnemy(*element, false, true, false))
            for (const Ref<Cell>& cell : element->AllCells())
                cells.push_back(cell.Get());
    return cells;
}

static std::vector<Cell*> Exits(const Battleground& battle) {
    std::vector<Cell*> cells;
    for (const Ref<DestinationElement>& exit : battle.AllOf<DestinationElement>())
        if (exit->IsDesignated()) cells.push_back(exit->MainCell());
    return cells;
}

/// What the level wants once all monsters are beaten.
static std::vector<Cell*> CellsOfTasks(const Battleground& battle) {
    std::vector<Cell*> cells;
    const LevelTasks tasks = LevelTasks::OfLevel();
    for (const glm::ivec2 place : tasks.places)
        cells.push_back(battle.CurrentGrid()->TryCellAt(place));
    for (const Ref<CellElement>& target : tasks.targets)
        cells.push_back(target->MainCell());
    std::erase(cells, nullptr);
    return cells;
}

static Cell* Nearest(PlayerElement& hero, const std::vector<Cell*>& cells) {
    const glm::ivec2 from = hero.MainCell()->coords;
    auto distance = [&](const Cell* cell) {
        const int direct = GridTraversal::ManhattanDistance(from, cell->coords);
        return std::pair(DistanceMap(hero, {{cell->coords}}).From(from), direct);
    };
    Cell* nearest = nullptr;
    for (Cell* cell : cells)
        if (!nearest || distance(cell) < distance(nearest)) nearest = cell;
    return nearest;
}

/// The shortest path, whatever hurts on the way. It ends next to a goal that can't be entered.
static std::vector<Cell*> WayTo(PlayerElement& hero, const Cell& goal) {
    const Grid& grid = *hero.CurrentGrid();
    const bool isInTheWay = hero.CostForTraversingCell(const_cast<Cell&>(goal), true).IsClosed();
    std::map<Cell*, Cell*> from{{hero.MainCell(), nullptr}};
    std::vector<Cell*> open{hero.MainCell()};
    for (size_t i = 0; i < open.size(); ++i) {
        if (GridTraversal::ManhattanDistance(open[i]->coords, goal.coords) == int(isInTheWay)) {
            std::vector<Cell*> way;
            for (Cell* cell = open[i]; cell != hero.MainCell(); cell = from[cell])
                way.insert(way.begin(), cell);
            return way;
        }
        for (const glm::ivec2 direction : GridTraversal::CardinalDirections) {
            Cell* next = grid.TryCellAt(open[i]->coords + direction);
            if (!next || from.contains(next) || hero.CostForTraversingCell(*next, true).IsClosed()) continue;
            from[next] = open[i];
            open.push_back(next);
        }
    }
    return {};
}

/// Drags cell by cell, ending on whoever stands at the goal.
static void Drag(Battleground& battle, PlayerElement& hero, Cell& to) {
    const Grid& grid = *hero.CurrentGrid();
    auto fingerAt = [&](Cell& cell) {
        const glm::vec2 place(grid.LocalPointForCell(cell));
        return DragEvent{.place = place, .screenPlace = place * 100.0f};
    };
    if (&to == hero.MainCell()) return;
    battle.Commander()->SetSelected(&hero);
    hero.touch.OnDragStart(fingerAt(*hero.MainCell()), *hero.MainCell());
    const std::vector<Cell*> way = WayTo(hero, to);
    for (Cell* cell : way)
        if (hero.GhostOrOwnCell() == hero.MainCell() ||
            GridTraversal::ManhattanDistance(hero.GhostOrOwnCell()->coords, cell->coords) == 1)
            hero.touch.OnDrag(fingerAt(*cell));
    if (way.empty() || GridTraversal::ManhattanDistance(hero.GhostOrOwnCell()->coords, to.coords) == 1)
        hero.touch.OnDrag(fingerAt(to));
    hero.touch.OnDragEnd();
}

void SimplePlayer::Plan(Battleground& battle) {
    if (kind == Idle) return;
    for (const Ref<PlayerElement>& hero : battle.heroes.All())
        if (hero && hero->MainCell() && !arrived.contains(hero.Get())) MoveHero(battle, *hero);
}

void SimplePlayer::MoveHero(Battleground& battle, PlayerElement& hero) {
    std::vector<Cell*> goals = kind == Runner ? Exits(battle) : CellsOfMonsters(battle);
    if (kind == Straight && goals.empty()) goals = CellsOfTasks(battle);
    Cell* goal = Nearest(hero, goals);
    if (!goal) return;
    Drag(battle, hero, *goal);
    const glm::ivec2 end = hero.GhostOrOwnCell()->coords;
    if (kind == Stander && GridTraversal::ManhattanDistance(end, goal->coords) <= 1) arrived.insert(&hero);
}

}  // namespace quib
