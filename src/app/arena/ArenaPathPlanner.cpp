/*
 * Builds the way inside the hero's own plan and mirrors it as marks and line points on the floor.
 * Show and DrawOnTo both go through Begin, which keeps or restarts the plan, then Add and Paint.
 * Those two use the planned hero without a check, so Begin must come first.
 */
#include "app/arena/ArenaPathPlanner.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/traversal/FindPath.h"
#include "engine/drawing/LineRenderer.h"

namespace quib {

void ArenaPathPlanner::Begin(ArenaHero& hero) {
    // A plan is kept only while it belongs to this hero and still starts in the cell where he
    // stands.
    const bool hasBegun =
        planned == &hero && hero.plan.PathLength() > 0 && &hero.plan.CellForPathNode(0) == hero.MainCell();
    if (hasBegun) return;
    Clear();
    planned = &hero;
    hero.plan.Start(*this, PlanningMode::Movement);
    hero.plan.BeginPath();
}

void ArenaPathPlanner::Show(ArenaHero& hero, std::span<const glm::ivec2> path, const CellElement* target) {
    if (path.empty()) return Clear();
    Begin(hero);
    // Node 0, his own cell, stays, which is why the path is added from its second cell on.
    while (hero.plan.PathLength() > 1)
        hero.plan.InvalidateLastNode();
    Add(path.subspan(1));
    Paint(target ? target->MainCell() : nullptr);
}

void ArenaPathPlanner::DrawOnTo(ArenaHero& hero, Cell& cell) {
    Begin(hero);
    Cell& end = hero.plan.CellForPathNode(hero.plan.PathLength() - 1);
    const auto cells = CoordsOf(GridTraversal::FindPath(hero, end, &cell));
    if (cells.size() > 1) Add(std::span(cells).subspan(1));
    Paint();
}

void ArenaPathPlanner::Add(std::span<const glm::ivec2> cells) {
    bool hasChanged = false;
    planned->plan.TryToAddPath(cells, hasChanged, false);
    planned->plan.TriggerPathChangedIfDirty(PlanningMode::Movement);
}

/// As if he had walked there, so that he doesn't turn back to where he looked before.
void ArenaPathPlanner::Clear() {
    if (planned) {
        planned->plan.Reset(true);
        planned->marks.ClearMarks();
    }
    planned = nullptr;
    line->points.clear();
}

std::vector<glm::ivec2> ArenaPathPlanner::Path() const {
    return planned ? planned->plan.PathCoords() : std::vector<glm::ivec2>();
}

void ArenaPathPlanner::Paint(const Cell* target) {
    ElementMarks& marks = planned->marks;
    marks.ClearMarks();
    line->points.clear();
    for (glm::ivec2 coords : Path()) {
        // No points yet means that this is his own cell, which gets no mark: a way of 4 cells
        // gives 4 points and 3 marks.
        if (!line->points.empty()) marks.MarkCell(coords, {*pathMark, MarkTag::Movement});
        const glm::vec3 place = planned->CurrentGrid()->WorldPointForCell(coords);
        line->points.push_back(line->Owner().transform.ToLocal(place));
    }
    if (target) marks.MarkCell(target->coords, {*targetMark, MarkTag::Attack});
}

}  // namespace quib
