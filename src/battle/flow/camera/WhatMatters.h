#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace quib {

class Cell;
class CellElement;
class Framing;
class Grid;

// Where things are on the ground, as the battle's camera sees it.

inline glm::vec2 GroundOf(glm::vec3 point) {
    return {point.x, point.z};
}
glm::vec2 PlaceOf(const Cell& cell);
/// For a hero, his ghost if it stands somewhere.
const CellElement& GhostOrSelf(const CellElement& element);
/// With what floats above his head. Of a hero again his ghost's.
Rect FigureAt(glm::vec2 place);
Rect FigureOf(const CellElement& element);

/// Tells the framing what a player has to see of a field to decide: the heroes, one of them before the other,
/// who can come to them, where they have to go, and what they can reach.
void AddWhatMatters(Framing& framing, const Grid& grid, const CellElement* mainHero);

/// Reaches from his feet to his hat, with some air above.
void AddFigure(Framing& framing, const CellElement& element);

/// All of the field, with the heads of whoever stands there, or may come to stand there.
void AddWholeField(Framing& framing, const Grid& grid);
/// It may lie below something, but not beyond the left, right or upper edge of the screen.
void AddWidthOfField(Framing& framing, const Grid& grid);

}  // namespace quib
