#pragma once

#include <array>
#include <glm/vec2.hpp>
#include <optional>

namespace quib {

class Cell;
class CellElement;

/// The three lanes along which a big gun shoots, up to whatever stops a massive attack. The gun covers 3 × 3
/// cells, with its main cell at the lower left.
///
///     for (auto row = LineOfFire::FirstRow(*this, direction); row;
///          row = LineOfFire::NextRow(*this, direction, *row))
namespace LineOfFire {

constexpr glm::ivec2 fromCornerToCenter{1, 1};

/// From left to right, as the gun sees them.
using Row = std::array<Cell*, 3>;
std::optional<Row> FirstRow(CellElement& gun, glm::ivec2 direction);
std::optional<Row> NextRow(CellElement& gun, glm::ivec2 direction, const Row& row);

}  // namespace LineOfFire

}  // namespace quib
