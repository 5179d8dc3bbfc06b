#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <vector>

namespace quib {
class Cell;
class PlayerElement;
}  // namespace quib

/// The ways by which a hero gets to where the player points.
namespace quib::HeroWays {

/// Begins with the cell from which it leads.
using Way = std::vector<glm::ivec2>;

int StepsOf(PlayerElement& hero, const Way& way);

/// For a curtain the cell behind it, seen from there: the hero is to go through. Otherwise the same cell.
Cell& CellMeant(PlayerElement& hero, const Cell& from, Cell& cell);

/// What he is to do there: go to that cell; or beside it, if he can't stay in it; or beside somebody whom he
/// can't walk into but can strike.
class Goal {
public:
    Goal(PlayerElement& hero, Cell& cell);

    glm::ivec2 Coords() const;
    bool IsBeside() const { return !beside.empty(); }
    bool IsReachedFrom(const Cell& place) const;
    /// Something he can strike but not walk into is there.
    bool IsStrike() const { return isStrike; }
    /// Where he has to look to strike. None if there is nothing to strike.
    std::optional<glm::ivec2> DirectionFrom(const Cell& place) const;

    /// Empty if none leads there.
    Way WayFrom(Cell& from) const;
    /// Leads him as far as he can get.
    Way WayTowardsFrom(Cell& from) const;

private:
    bool MayLeadThrough(Cell* next) const;

    PlayerElement& hero;
    Cell& cell;
    std::vector<glm::ivec2> beside;  // any of these
    bool isStrike = false;
};

}  // namespace quib::HeroWays
