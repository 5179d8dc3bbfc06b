#include "app/arena/ArenaPathPlanner.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/traversal/FindPath.h"
#include "engine/drawing/LineRenderer.h"

namespace quib {

void ArenaPathPlanner::Begin(ArenaHero& hero) {
    const bool isSame =
        planned == &hero && hero.plan.PathLength() > 0 && &hero.plan.CellForPathNode(0) == hero.MainCell();
    if (!isSame) {
        Clear();
        planned = &hero;
        hero.plan.Start(*this, PlanningMode::Movement);
        hero.plan.BeginPath();
    }
}

void ArenaPathPlanner::Show(ArenaHero& hero, std::span<const glm::ivec2> path) {
    if (path.empty() || !hero.MainCell()) return Clear();
    Begin(hero);
    while (hero.plan.PathLength() > 1)
        hero.plan.InvalidateLastNode();
    Add(path.subspan(1));
}

void ArenaPathPlanner::DrawOnTo(ArenaHero& hero, Cell& cell) {
    if (!hero.MainCell()) return Clear();
    Begin(hero);
    Cell& end = hero.plan.CellForPathNode(hero.plan.PathLength() - 1);
    std::vector<glm::ivec2> cells;
    for (const auto& node : GridTraversal::FindPath(hero, end, &cell))
        cells.push_back(node.coords);
    if (cells.size() > 1) Add(std::span(cells).subspan(1));
}

void ArenaPathPlanner::Add(std::span<const glm::ivec2> cells) {
    bool hasChanged = false;
    planned->plan.TryToAddPath(cells, hasChanged, false);
    planned->plan.TriggerPathChangedIfDirty(PlanningMode::Movement);
    ShowLine();
}

/// As if he had walked there: he looks where he looks.
void ArenaPathPlanner::Clear() {
    if (planned) planned->plan.Reset(true);
    planned = nullptr;
    ShowLine();
}

std::vector<glm::ivec2> ArenaPathPlanner::Path() const {
    std::vector<glm::ivec2> path;
    for (int i = 0; planned && i < planned->plan.PathLength(); ++i)
        path.push_back(planned->plan.CellForPathNode(i).coords);
    return path;
}

void ArenaPathPlanner::ShowLine() const {
    if (!line) return;
    line->points.clear();
    for (glm::ivec2 coords : Path())
        line->points.push_back(
            line->Owner().transform.ToLocal(planned->CurrentGrid()->WorldPointForCell(coords)));
}

}  // namespace quib
