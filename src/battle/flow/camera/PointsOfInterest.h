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

// Positions on the ground, as the battle's camera sees them.

inline glm::vec2 GroundOf(glm::vec3 point) {
    return {point.x, point.z};
}
glm::vec2 PlaceOf(const Cell& cell);
/// A hero's ghost if it is on the grid, otherwise the element itself.
const CellElement& GhostOrSelf(const CellElement& element);
/// These include what floats above the head. For a hero with a ghost, the ghost counts.
Rect FigureAt(glm::vec2 place);
Rect FigureOf(const CellElement& element);

/// Adds everything the player has to see to make decisions: the heroes, with more weight for the main one,
/// who can reach them, where they have to go, and what they can reach.
void AddPointsOfInterest(Framing& framing, const Grid& grid, const CellElement* mainHero);

/// Adds a figure from head to foot, with some air above.
void AddFigure(Framing& framing, const CellElement& element);

/// Adds the whole field, with the heads of everybody who stands there or might do so later.
void AddWholeField(Framing& framing, const Grid& grid);
/// Keeps the field within the left, right and upper edges of the screen. It may still be covered.
void AddWidthOfField(Framing& framing, const Grid& grid);

}  // namespace quib
