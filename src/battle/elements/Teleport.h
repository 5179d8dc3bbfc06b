#pragma once

namespace quib {

class Cell;
class MovingElement;

/// It is there at once, and leaves no trail across the field.
void Teleport(MovingElement& element, Cell& target);

}  // namespace quib
