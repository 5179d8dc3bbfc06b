#pragma once

#include <algorithm>
#include <glm/vec2.hpp>

#include "battle/grid/TraversalCost.h"
#include "battle/grid/field/GridTraversal.h"
#include "core/collections/PooledList.h"

namespace quib::GridTraversal {

/// A cell of a path, and the steps it takes to get there.
struct PathNode {
    glm::ivec2 coords;
    int steps;

    bool operator==(const PathNode&) const = default;
};

/// Includes the start and the end. Empty if there is no path.
using Path = PooledList<PathNode>;

/// For MovingElement::MoveAlongPath.
inline std::vector<glm::ivec2> CoordsOf(const Path& path) {
    std::vector<glm::ivec2> coords;
    for (const PathNode& node : path)
        coords.push_back(node.coords);
    return coords;
}

/// Finds the cheapest path over any map that defines its size, the cost to enter a cell, and the extra cost
/// to end there, which is infinite where a path can't end:
///
///     struct Map {
///         glm::ivec2 Size() const;
///         Cost CostOf(glm::ivec2 coords, bool willStop) const;
///         float ReachValue(glm::ivec2 coords, float score, int steps) const;
///     };
///
/// With a target it searches in that direction first, otherwise far from the start first.
template <class Map>
class PathSearch {
public:
    explicit PathSearch(const Map& map) : map(map) {}

    Path Find(glm::ivec2 start, const glm::ivec2* target) {
        if (map.ReachValue(start, 0, 0) == 0) return PathTo(start);
        size = map.Size();
        nodes.resize(size_t(size.x) * size.y);
        this->start = start;
        this->target = target;
        Improve(At(start), start, {0, 0, start});
        for (int i = 0; i < maxIterations && !open.empty(); ++i) {
            const OpenNode best = open.front();
            std::pop_heap(open.begin(), open.end());
            open.pop_back();
            const Route way = At(best.coords);
            if (best.score != way.score) continue;  // a better path to it has been found since
            if (best.reachesTarget) return PathTo(best.coords);
            TryToEnd(best.coords);
            for (glm::ivec2 direction : CardinalDirections)
                TryToEnter(best.coords + direction, best.coords, way);
        }
        return {};
    }

private:
    static constexpr int maxIterations = 999'999;
    static constexpr float infinity = std::numeric_limits<float>::infinity();

    struct Route {
        float score = infinity;  // of the best path so far
        int steps = 0;
        glm::ivec2 parent{0};
    };
    struct Node : Route {
        Cost cost;  // cached
        bool isCostKnown = false;
    };
    struct OpenNode {
        float estimate;  // of the whole path through this cell
        float score;
        glm::ivec2 coords;
        bool reachesTarget;

        /// The best node is the greatest; in a tie, the one farther along.
        bool operator<(const OpenNode& other) const {
            return estimate > other.estimate || (estimate == other.estimate && score < other.score);
        }
    };

    Node& At(glm::ivec2 coords) { return nodes[size_t(coords.x) * size.y + coords.y]; }

    void TryToEnd(glm::ivec2 coords) {
        const Node& node = At(coords);
        const float value = map.ReachValue(coords, node.score, node.steps);
        if (value == infinity || map.CostOf(coords, true).IsImpassable()) return;
        Open({node.score + value, node.score, coords, true});
    }

    void TryToEnter(glm::ivec2 coords, glm::ivec2 parent, const Route& before) {
        if (coords.x < 0 || coords.y < 0 || coords.x >= size.x || coords.y >= size.y) return;
        Node& node = At(coords);
        if (!node.isCostKnown) {
            node.cost = map.CostOf(coords, false);
            node.isCostKnown = true;
        }
        if (node.cost.IsImpassable()) return;
        const float score = before.score + node.cost.pathfinding;
        if (score < node.score) Improve(node, coords, {score, before.steps + node.cost.step, parent});
    }

    void Improve(Node& node, glm::ivec2 coords, const Route& way) {
        static_cast<Route&>(node) = way;
        const int estimate = target ? ManhattanDistance(coords, *target) : -ManhattanDistance(start, coords);
        Open({way.score + float(estimate), way.score, coords, false});
    }

    void Open(const OpenNode& node) {
        // Like std::push_heap, but without reading back what was just written.
        size_t place = open.size();
        open.emplace_back();
        for (; place > 0 && open[(place - 1) / 2] < node; place = (place - 1) / 2)
            open[place] = open[(place - 1) / 2];
        open[place] = node;
    }

    Path PathTo(glm::ivec2 end) {
        Path path;
        path.push_back({end, nodes.empty() ? 0 : At(end).steps});
        while (!nodes.empty() && path.back().coords != start && path.size() < nodes.size()) {
            const glm::ivec2 parent = At(path.back().coords).parent;
            path.push_back({parent, At(parent).steps});
        }
        std::ranges::reverse(path);
        return path;
    }

    const Map& map;
    glm::ivec2 size{0};
    glm::ivec2 start{0};
    const glm::ivec2* target = nullptr;
    PooledList<Node> nodes;  // by cell, column by column
    PooledList<OpenNode> open;
};

}  // namespace quib::GridTraversal
