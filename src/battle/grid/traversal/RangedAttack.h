#pragma once

#include <boost/describe/class.hpp>

#include "battle/grid/Blocking.h"
#include "battle/grid/traversal/FindPath.h"

namespace quib::GridTraversal {

/// From where something can be hit: straight ahead, or a little beside.
struct RangedAttack {
    int minRange = 1;
    int maxRange = 1;
    int maxLateralOffset = 0;
    /// Above 0 it is better to be near, below 0 to be far; by how much for each step.
    float distanceCost = 0;
    Blocking blocking = Blocking::None;  // what stops the shot

    /// The steps in between, or -1 if it can't hit from there.
    int AttackDistance(glm::ivec2 start, glm::ivec2 end) const;
    /// Measured from the nearest of its cells, to the nearest of the other's.
    int AttackDistance(const CellElement& element, glm::ivec2 end) const;
    int AttackDistance(const CellElement& start, const CellElement& end) const;

    BOOST_DESCRIBE_CLASS(RangedAttack, (), (minRange, maxRange, maxLateralOffset, distanceCost, blocking), (),
                         ())
};

/// On a neighbour.
constexpr RangedAttack NonRangedAttack;

/// Ends a path where the mover can hit the target with the attack:
///
///     FindPath(*this, *MainCell(), player.MainCell(), ReachCellWithRange(rangedAttack));
class ReachCellWithRange {
public:
    explicit ReachCellWithRange(const RangedAttack& attack) : attack(attack) {}

    float operator()(CellElement& mover, const Node& node, glm::ivec2 target) const;

private:
    RangedAttack attack;
};

}  // namespace quib::GridTraversal
