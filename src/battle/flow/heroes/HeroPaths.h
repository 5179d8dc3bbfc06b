#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <vector>

namespace quib {
class Cell;
class PlayerElement;
}  // namespace quib

/// The paths on which a hero gets to where the player points.
namespace quib::HeroPaths {

/// Includes the cell where it starts.
using Path = std::vector<glm::ivec2>;

int StepsOf(PlayerElement& hero, const Path& path);

/// For a curtain, the cell behind it, since the hero should go through. Otherwise `cell` itself.
Cell& IntendedCell(PlayerElement& hero, const Cell& from, Cell& cell);

/// What he should do at a cell: enter it; stop next to it, if he can't stay there; or go next to somebody
/// whom he can strike but not push aside.
class Goal {
public:
    Goal(PlayerElement& hero, Cell& cell);

    glm::ivec2 Coords() const;
    bool IsBeside() const { return !beside.empty(); }
    bool IsReachedFrom(const Cell& place) const;
    /// Whether there is something he can strike but not walk into.
    bool IsStrike() const { return isStrike; }
    /// The direction he has to face to strike. Empty if there is nothing to strike.
    std::optional<glm::ivec2> DirectionFrom(const Cell& place) const;

    /// Empty if there is no path.
    Path PathFrom(Cell& from) const;
    /// Leads straight towards the goal, as far as he can get.
    Path StraightPathFrom(Cell& from) const;

private:
    bool MayLeadThrough(Cell* next) const;

    PlayerElement& hero;
    Cell& cell;
    std::vector<glm::ivec2> beside;  // he has to reach a neighbour of any of these
    bool isStrike = false;
};

}  // namespace quib::HeroPaths
