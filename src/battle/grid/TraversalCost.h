#pragma once

#include <algorithm>
#include <limits>

#include "core/data/Flags.h"

/// Everything about ways over the grid: how far, how dear, along which cells.
namespace quib::GridTraversal {

enum class CellFlags {
    Default = 0,
    CannotStop = 1,  // a way may pass, but not end there
};
constexpr void IsSetOfFlags(CellFlags) {}

/// What it takes to enter a cell.
struct Cost {
    int step = 1;           // of the steps that the mover has
    float pathfinding = 1;  // what the path finder keeps low: more than a step, for cells better avoided
    CellFlags flags = CellFlags::Default;

    /// No way leads through it.
    constexpr bool IsImpassable() const {
        return IsClosed() || pathfinding == std::numeric_limits<float>::infinity();
    }
    /// Nobody gets in. Where merely no path leads, as into a trap, the player may still send a hero, and
    /// anybody can be pushed there.
    constexpr bool IsClosed() const { return step == std::numeric_limits<int>::max(); }

    bool operator==(const Cost&) const = default;
};

/// The cost of an empty cell.
constexpr Cost DefaultCost;
constexpr Cost ImpassableCost{std::numeric_limits<int>::max(), std::numeric_limits<float>::infinity()};

/// The cost of a cell that demands both.
constexpr Cost operator&(const Cost& one, const Cost& other) {
    return {std::max(one.step, other.step), std::max(one.pathfinding, other.pathfinding),
            one.flags | other.flags};
}

}  // namespace quib::GridTraversal
