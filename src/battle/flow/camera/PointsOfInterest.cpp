/*
 * Reads the elements and cells of a grid and hands their places to a Framing as weighted
 * rectangles and points on the ground plane. AddPointsOfInterest gives different weights, so that
 * some things count more than others, while the remaining functions add outlines whose points all
 * weigh 1. Places of cells come from PlaceOf, and an element's drawn shape from FigureBounds is
 * relative to the place of its main cell. FigureOf and the distances in steps use a hero's ghost,
 * but AddFigure uses the element's own main cell.
 */
#include "battle/flow/camera/PointsOfInterest.h"

#include <algorithm>
#include <glm/common.hpp>

#include "battle/flow/camera/BoundingArea.h"
#include "battle/flow/camera/Framing.h"
#include "battle/flow/display/LevelEnder.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/elements/IReboundWall.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/rendering/FigureShape.h"
#include "battle/grid/signals/ISwitch.h"

namespace quib {

glm::vec2 PlaceOf(const Cell& cell) {
    return GroundOf(cell.HomeGrid().WorldPointForCell(cell));
}

const CellElement& GhostOrSelf(const CellElement& element) {
    auto* moving = dynamic_cast<const MovingElement*>(&element);
    return moving ? const_cast<MovingElement*>(moving)->GhostOrSelf() : element;
}

// The box starts a little below the place, to include the feet. For a place at (3, 2) it reaches
// from (2.1, 1.5) to (3.9, 4.2).
Rect FigureAt(glm::vec2 place) {
    constexpr glm::vec2 low(-0.9f, -0.5f), high(0.9f, 2.2f);
    return {place + low, high - low};
}

// A boss with a visible height counts with his drawn shape. Everything else gets one standard box
// per cell, merged into one: cells at (0, 0) and (1, 0) give a width from -0.9 to 1.9.
Rect FigureOf(const CellElement& element) {
    const Rect shape = FigureBounds(element);
    if (element.Is(ElementKind::Boss) && shape.size.y > 0)
        return {PlaceOf(*element.MainCell()) + shape.min, shape.size};
    BoundingArea all;
    for (const Ref<Cell>& cell : GhostOrSelf(element).AllCells()) {
        const Rect part = FigureAt(PlaceOf(*cell));
        all.Add(part.min);
        all.Add(part.Max());
    }
    return all.Area();
}

namespace {

/// Skips holes.
template <class Look>
void ForEachCell(const Grid& grid, Look look) {
    for (int x = 0; x < grid.Size().x; ++x)
        for (int y = 0; y < grid.Size().y; ++y)
            if (const Cell& cell = grid.CellAt({x, y}); cell.enabled) look(cell);
}

/// Whether the heroes have to go there, however far away it is, and even if they can't reach it yet. An exit
/// beside the field doesn't count: it only shows where they will run.
bool IsGoal(const CellElement& element) {
    // This returns before the flags are checked, so an exit on a disabled cell is no goal even if
    // it is marked as RequiredToWin.
    if (dynamic_cast<const IEndLevel*>(&element)) return element.MainCell()->enabled;
    return element.Is(ElementKind::RequiredToWin) || dynamic_cast<const ISwitch*>(&element);
}

// The first match counts, so the checks have to stay in descending order for elements of several
// kinds. Zero means that the element is left out.
float WeightOf(const CellElement& element) {
    if (element.Is(ElementKind::Boss)) return 100;
    if (element.Is(ElementKind::Enemy) || IsGoal(element)) return 60;
    if (element.Is(ElementKind::Spawner | ElementKind::Door | ElementKind::Turret)) return 15;
    if (dynamic_cast<const IReboundWall*>(&element)) return 15;
    return element.Is(ElementKind::Pickup) ? 3 : 0;
}

float WeightOfHero(const CellElement& hero, const CellElement* mainHero) {
    const auto* player = dynamic_cast<const PlayerElement*>(&hero);
    // Comes before the comparison with the main hero, so even he weighs only 20 while his
    // selection is locked, less than an enemy nearby.
    if (player && HasAny(player->Lock(), PlayerLocking::Selection)) return 20;
    return &hero == mainHero ? 300 : 100;
}

}  // namespace

void AddPointsOfInterest(Framing& framing, const Grid& grid, const CellElement* mainHero) {
    std::vector<const CellElement*> heroes;
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (element->CurrentGrid() == &grid && element->Is(ElementKind::Player))
            heroes.push_back(element.Get());
    for (const CellElement* hero : heroes)
        framing.Add(FigureOf(*hero), WeightOfHero(*hero, mainHero));

    // Up to six steps away, an element has its full weight, and beyond that the weight falls with
    // the distance. An enemy 3 steps away counts 60, one 12 steps away 60 * 6 / 12 = 30. Goals are
    // always treated as if they were six steps away.
    constexpr int soon = 6, thisTurn = 4;  // steps
    auto distance = [&](glm::ivec2 coords) {
        // Without heroes on this grid the distance stays at 1000. Other elements than goals then
        // hardly count, and no cell gets the higher weight.
        int nearest = 1000;
        for (const CellElement* hero : heroes)
            nearest = std::min(nearest, GridTraversal::ManhattanDistance(GhostOrSelf(*hero), coords));
        return nearest;
    };
    for (const Ref<CellElement>& element : Battle().AllElements()) {
        if (element->CurrentGrid() != &grid || element->Is(ElementKind::Player)) continue;
        const float weight = WeightOf(*element);
        if (weight == 0) continue;
        const int far = IsGoal(*element) ? soon : std::max(distance(element->MainCell()->coords), soon);
        framing.Add(FigureOf(*element), weight * float(soon) / float(far));
    }
    ForEachCell(grid, [&](const Cell& cell) {
        framing.Add(PlaceOf(cell), distance(cell.coords) <= thisTurn ? 1.5f : 1.0f);
    });
}

void AddFigure(Framing& framing, const CellElement& element) {
    constexpr float signs = 0.7f;
    const Rect shape = FigureBounds(element);
    // Whatever has no height, such as something flat on the ground, adds nothing.
    if (shape.size.y <= 0) return;
    const glm::vec2 place = PlaceOf(*element.MainCell()) + shape.min;
    const bool isBoss = element.Is(ElementKind::Boss);
    const bool isAlive = isBoss || element.Is(ElementKind::Player | ElementKind::Enemy);
    const float sideOfSigns = isBoss ? 0.6f : 0;  // a boss has large ones
    // The top point leaves room for the signs above the living. A figure 2 wide and 3 high gets it
    // at (1, 3.7) from its lower left corner, a boss of that size at 0.4 and 1.6 instead of 1.
    for (const float side : {-sideOfSigns, sideOfSigns})
        framing.Add(place + glm::vec2(shape.size.x / 2 + side, shape.size.y + (isAlive ? signs : 0)), 1);
    // These are fractions of the shape: the sides at 40% of the height, the shoulders at 90%, and
    // the middle of the feet. The corners of the rectangle are left out, so they may lie outside
    // the view.
    if (isAlive || element.Is(ElementKind::Pickup))
        for (const glm::vec2 part : {glm::vec2(0, 0.4f), {1, 0.4f}, {0.15f, 0.9f}, {0.85f, 0.9f}, {0.5f, 0}})
            framing.Add(place + part * shape.size, 1);
}

/// Whether a wall keeps everybody out of the cell.
static bool HasWall(const Cell& cell) {
    return std::ranges::any_of(cell.Elements(), [&](const Ref<CellElement>& element) {
        const Object* container = cell.HomeGrid().ContainerForElement(*element);
        return container == cell.HomeGrid().AllContainers().statics.Get() &&
               FigureBounds(*element).size.y > 0;
    });
}

void AddWidthOfField(Framing& framing, const Grid& grid) {
    BoundingArea field;
    ForEachCell(grid, [&](const Cell& cell) { field.Add(PlaceOf(cell)); });
    if (field.IsEmpty()) return;
    // Only the two upper corners are added, so nothing holds the lower edge. With cells from x = 0
    // to 10 and the highest at y = 5, they are (-1.28, 5.9) and (11.28, 5.9).
    constexpr glm::vec2 tip(1.28f, 0.9f);  // the distance from a cell's middle to its tips
    framing.Add({field.min.x - tip.x, field.max.y + tip.y}, 1);
    framing.Add({field.max.x + tip.x, field.max.y + tip.y}, 1);
}

void AddWholeField(Framing& framing, const Grid& grid) {
    constexpr float head = 2.2f;
    // Half a cell as the view turns it; abs is needed because the transformation can make a side
    // negative. The longer half serves as the distance to the left and right tips, and 0.7 of it
    // as that to the lower one: 1.28 gives about 0.9.
    const glm::vec2 half = glm::abs(grid.View().TransformPoint(glm::vec2(grid.cellSize))) / 2.0f;
    const glm::vec2 tip(std::max(half.x, half.y), 0);
    ForEachCell(grid, [&](const Cell& cell) {
        const float top = HasWall(cell) ? 0 : head;
        for (const glm::vec2 part : {tip, -tip, glm::vec2(0, -0.7f) * tip.x, glm::vec2(0, top)})
            framing.Add(PlaceOf(cell) + part, 1);
    });
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (element->CurrentGrid() == &grid) AddFigure(framing, *element);
}

}  // namespace quib
