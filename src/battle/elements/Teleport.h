#pragma once

namespace quib {

class Cell;
class MovingElement;

/// Moves the element at once, without drawing a trail across the field.
void Teleport(MovingElement& element, Cell& target);

}  // namespace quib
