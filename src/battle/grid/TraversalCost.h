#pragma once

#include <algorithm>
#include <limits>

#include "core/data/Flags.h"

/// Everything about paths over the grid: their length, their cost, their cells.
namespace quib::GridTraversal {

enum class CellFlags {
    Default = 0,
    CannotStop = 1,  // a path may cross it, but not end there
};
constexpr void IsSetOfFlags(CellFlags) {}

/// What it takes to enter a cell.
struct Cost {
    int step = 1;           // taken from the mover's steps
    float pathfinding = 1;  // minimised by the path finder: higher than `step` for cells better avoided
    CellFlags flags = CellFlags::Default;

    /// No path leads through it.
    constexpr bool IsImpassable() const {
        return IsClosed() || pathfinding == std::numeric_limits<float>::infinity();
    }
    /// Nobody can enter. A cell that is merely impassable, such as a trap, is only closed to path finding:
    /// the player may still send a hero there, and anybody can be pushed in.
    constexpr bool IsClosed() const { return step == std::numeric_limits<int>::max(); }

    bool operator==(const Cost&) const = default;
};

/// The cost of an empty cell.
constexpr Cost DefaultCost;
constexpr Cost ImpassableCost{std::numeric_limits<int>::max(), std::numeric_limits<float>::infinity()};

/// The stricter of both in every respect.
constexpr Cost operator&(const Cost& one, const Cost& other) {
    return {std::max(one.step, other.step), std::max(one.pathfinding, other.pathfinding),
            one.flags | other.flags};
}

}  // namespace quib::GridTraversal
