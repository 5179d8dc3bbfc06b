#pragma once

namespace quib {

class Cell;
class CellElement;
class HellVegetationElement;

/// The root of a bed of plants. They live as long as it stands.
class IHellStatueElement {
public:
    virtual ~IHellStatueElement() = default;

    /// Null once it has fallen.
    virtual Cell* MainCell() const = 0;
    /// One of its plants has grown another one, or a flower that bites.
    virtual void HasGrown(HellVegetationElement& planter, CellElement& plantee) = 0;
};

}  // namespace quib
