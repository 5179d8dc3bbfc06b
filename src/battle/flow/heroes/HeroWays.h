#pragma once

#include <glm/vec2.hpp>
#include <span>
#include <vector>

namespace quib {
class Cell;
class PlayerElement;
}  // namespace quib

/// The ways by which a hero gets to where the player points. Each begins with the cell it starts from.
namespace quib::HeroWays {

using Way = std::vector<glm::ivec2>;

/// If somebody is there whom he can't walk into but can strike: all cells of that one.
std::vector<glm::ivec2> CellsToStrike(PlayerElement& hero, Cell& cell);

/// But not stay there.
bool MayOnlyPass(PlayerElement& hero, Cell& cell);

/// If none leads there, as far as he gets.
Way To(PlayerElement& hero, Cell& from, Cell& cell);
/// To where he can stay beside one of these. Empty if there is none.
Way Beside(PlayerElement& hero, Cell& from, std::span<const glm::ivec2> cells);

int StepsOf(PlayerElement& hero, const Way& way);

}  // namespace quib::HeroWays
