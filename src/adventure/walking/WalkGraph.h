#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"

namespace quib {

class WalkNode;

/// Finds paths in the graph of all loaded rooms.
class WalkGraph {
public:
    struct Edge {
        WalkNode* first = nullptr;  // null: no edge
        WalkNode* second = nullptr;

        /// In either direction.
        bool IsSameEdge(const Edge& other) const {
            return (first == other.first && second == other.second) ||
                   (first == other.second && second == other.first);
        }
    };
    struct PointOnEdge {
        Edge edge;  // `first` is the end closer to the given point
        glm::vec2 point{0};
    };

    /// With `checkGround`, only edges in a straight line of sight across the floor.
    static PointOnEdge FindClosestEdge(glm::vec2 point, bool checkGround);

    /// Includes both ends. Empty if there is no path.
    static std::vector<WalkNode*> FindPath(WalkNode& from, WalkNode& to);
};

}  // namespace quib
