#pragma once

#include "battle/grid/traversal/PathSearch.h"

namespace quib::GridTraversal {

/// A cell reached by a search, and the cost so far.
struct Node {
    Cell& cell;
    float score;
    int steps;
};

/// Decides where a path may end, and how much that adds to its cost. Infinity forbids it. Takes a function or
/// a lambda, but only refers to it, so don't store it.
///
///     FindPath(*this, *MainCell(), &cell, ReachCellOverlapNeighbor);
///     FindPath(*this, *MainCell(), nullptr, [&](CellElement&, const Node& node, glm::ivec2) {
///         return node.cell.lighting == CellLighting::NoLight ? 0 : CannotReach;
///     });
class FindPathReachCondition {
public:
    using Function = float(CellElement& mover, const Node& node, glm::ivec2 target);

    FindPathReachCondition(Function* function) : function(function) {}
    template <class Callable>
    FindPathReachCondition(const Callable& callable)
        : callable(&callable),
          call([](const void* callable, CellElement& mover, const Node& node, glm::ivec2 target) -> float {
              return (*static_cast<const Callable*>(callable))(mover, node, target);
          }) {}

    float operator()(CellElement& mover, const Node& node, glm::ivec2 target) const {
        return function ? function(mover, node, target) : call(callable, mover, node, target);
    }

private:
    Function* function = nullptr;
    const void* callable = nullptr;
    float (*call)(const void*, CellElement&, const Node&, glm::ivec2) = nullptr;
};

constexpr float CannotReach = std::numeric_limits<float>::infinity();

/// The target passed to conditions when there is none.
constexpr glm::ivec2 targetReachCoords{-1, -1};

/// The mover's main cell is the target.
float ReachCellExactly(CellElement& mover, const Node& node, glm::ivec2 target);
/// One of the mover's cells is the target.
float ReachCellOverlap(CellElement& mover, const Node& node, glm::ivec2 target);
/// One of the mover's cells is next to the target.
float ReachCellOverlapNeighbor(CellElement& mover, const Node& node, glm::ivec2 target);

/// The cheapest path for this element. Without a target cell, the condition alone decides where it ends.
Path FindPath(CellElement& element, Cell& from, Cell* to,
              FindPathReachCondition condition = ReachCellExactly);

/// This cell, or a free one next to it if the element may only cross it, as when the other hero is there.
Cell& CellToStopIn(CellElement& element, Cell& cell);

}  // namespace quib::GridTraversal
