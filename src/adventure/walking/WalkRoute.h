#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <string>
#include <vector>

#include "adventure/walking/WalkAngles.h"
#include "adventure/walking/WalkGraph.h"

namespace quib {

/// The path to a tapped point: straight there, or through the room's graph. Each stretch is bent to follow
/// the room's angles.
class WalkRoute {
public:
    /// With `checkGround`, the target must be on the floor.
    WalkRoute(glm::vec2 start, glm::vec2 target, bool checkGround, const WalkAngles& angles);

    /// The points to walk to, one after the other. The last one is the target.
    const std::vector<glm::vec2>& Corners() const { return corners; }
    /// Why there is no path; empty if there is one.
    const std::string& Problem() const { return problem; }

private:
    void FollowGraph(bool checkGround);
    void GoTo(glm::vec2 point, int halvings = 4);
    WalkGraph::PointOnEdge FindEdgeFrom(glm::vec2 point, bool checkGround) const;
    std::optional<glm::vec2> FindFreeCorner(glm::vec2 from, glm::vec2 to) const;
    glm::vec2 OnBentEdge(const WalkGraph::PointOnEdge& nearest) const;

    const WalkAngles& angles;
    glm::vec2 place;  // the end of the path so far
    const glm::vec2 target;
    std::vector<glm::vec2> corners;
    std::string problem;
};

}  // namespace quib
