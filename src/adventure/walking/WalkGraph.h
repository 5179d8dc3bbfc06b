#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"

namespace quib {

class WalkNode;

/// Finds ways in the net of all rooms that are there.
class WalkGraph {
public:
    struct Edge {
        WalkNode* first = nullptr;  // none: there is no edge
        WalkNode* second = nullptr;

        /// In either direction.
        bool IsSameAs(const Edge& other) const {
            return (first == other.first && second == other.second) ||
                   (first == other.second && second == other.first);
        }
    };
    struct PointOnEdge {
        Edge edge;  // its first node is the one closer to where the question came from
        glm::vec2 point{0};
    };

    /// With `checkGround`, only those that can be reached straight from there.
    static PointOnEdge FindClosestEdge(glm::vec2 point, bool checkGround);

    /// With both ends. Empty if there is no way.
    static std::vector<WalkNode*> FindPath(WalkNode& from, WalkNode& to);
};

}  // namespace quib
