#pragma once

#include <boost/describe/class.hpp>

#include "battle/grid/Blocking.h"
#include "battle/grid/traversal/FindPath.h"

namespace quib::GridTraversal {

/// The positions from which an attack can hit: straight ahead, or a little to the side.
struct RangedAttack {
    int minRange = 1;
    int maxRange = 1;
    int maxLateralOffset = 0;
    /// The cost per step of distance. Positive: prefers to be near; negative: prefers to be far.
    float distanceCost = 0;
    Blocking blocking = Blocking::None;  // what stops the shot

    /// The distance in steps, or -1 if it can't hit from there.
    int AttackDistance(glm::ivec2 start, glm::ivec2 end) const;
    /// Between the nearest cells that allow a hit.
    int AttackDistance(const CellElement& element, glm::ivec2 end) const;
    int AttackDistance(const CellElement& start, const CellElement& end) const;

    BOOST_DESCRIBE_CLASS(RangedAttack, (), (minRange, maxRange, maxLateralOffset, distanceCost, blocking), (),
                         ())
};

/// Hits neighbours only.
constexpr RangedAttack NonRangedAttack;

/// Ends a path where the mover can hit the target with this attack:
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
