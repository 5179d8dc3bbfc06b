/*
 * Works out a walk once, in the constructor, as a list of corners. If the straight line is
 * blocked, FollowGraph enters the graph at an edge near the start, passes the nodes of the path
 * and leaves at an edge near the target. GoTo appends each stretch, bent to the angles, and moves
 * `place` to its end, where the next one begins, so stretches must be added in walking order. A
 * failure is told in `problem` and leaves no corners.
 */
#include "adventure/walking/WalkRoute.h"

#include <fmt/format.h>

#include <glm/geometric.hpp>
#include <limits>

#include "adventure/walking/Ground.h"
#include "adventure/walking/WalkNode.h"
#include "core/math/Vectors.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {

WalkRoute::WalkRoute(glm::vec2 start, glm::vec2 target, bool checkGround, const WalkAngles& angles)
    : angles(angles), place(start), target(target) {
    if (checkGround && !Ground::IsGround(target))
        problem = fmt::format("Could not find ground at target point ({}, {})", target.x, target.y);
    else if (Ground::PoorMansLinecast(start, target))
        GoTo(target);
    else
        FollowGraph(checkGround);
    if (!problem.empty()) corners.clear();
}

void WalkRoute::FollowGraph(bool checkGround) {
    // From a start that is off the floor no edge could be in sight across it, so sight is required
    // only if the start is on the floor.
    const auto start = FindEdgeFrom(place, checkGround && Ground::IsGround(place));
    if (!start.edge.first) {
        problem = fmt::format("Could not find edge closest to start point ({}, {})", place.x, place.y);
        return;
    }
    const auto end = FindEdgeFrom(target, checkGround);
    if (!end.edge.first) {
        problem = fmt::format("Could not find edge closest to end point ({}, {})", target.x, target.y);
        return;
    }
    std::vector<WalkNode*> path;
    // Both points are near the same edge, so no nodes are needed. With `checkGround`, `path` stays
    // empty and the walk still goes along the bent edge, as the straight line was found blocked.
    if (start.edge.IsSameEdge(end.edge)) {
        if (!checkGround) return GoTo(target);
    } else {
        path = WalkGraph::FindPath(*start.edge.first, *end.edge.first);
        if (path.empty()) {
            problem = fmt::format("Could not find path from {} to {}", start.edge.first->Owner().Name(),
                                  end.edge.first->Owner().Name());
            return;
        }
        // Don't walk back to the end of an edge if the path continues along that edge anyway.
        const size_t count = path.size();
        // For example, with the path A, B, C and a start on the edge A-B, A is dropped and the
        // walk goes straight on to B. Both ends are judged before either is removed, since
        // removing one shifts the count.
        const bool leavesOverEdge = count > 1 && path[1] == start.edge.second;
        const bool arrivesOverEdge = count > 1 && path[count - 2] == end.edge.second;
        if (arrivesOverEdge) path.pop_back();
        if (leavesOverEdge && !path.empty()) path.erase(path.begin());
    }
    std::vector<glm::vec2> stops = {OnBentEdge(start)};
    for (const WalkNode* node : path)
        stops.push_back(node->Place());
    stops.push_back(OnBentEdge(end));
    stops.push_back(target);
    for (glm::vec2 stop : stops)
        GoTo(stop);
}

/// In a nook without sight of any edge, takes an edge of the nearest node around the corner, or else the
/// nearest edge.
WalkGraph::PointOnEdge WalkRoute::FindEdgeFrom(glm::vec2 point, bool checkGround) const {
    WalkGraph::PointOnEdge found = WalkGraph::FindClosestEdge(point, checkGround);
    if (found.edge.first || !checkGround) return found;
    found = WalkGraph::FindClosestEdge(point, false);
    float nearest = std::numeric_limits<float>::infinity();
    for (const Ref<WalkNode>& node : WalkNode::AllNodes()) {
        const float distance = glm::distance(node->Place(), point);
        const auto edges = node->Edges();
        // The corner is tested last because it samples the floor. A node without edges is skipped,
        // as `edges.front()` needs one.
        if (distance >= nearest || edges.empty() || !FindFreeCorner(point, node->Place())) continue;
        found = {{node.Get(), edges.front()}, node->Place()};
        nearest = distance;
    }
    return found;
}

/// A corner for a bent path that stays on the floor. Two corners follow the angles.
std::optional<glm::vec2> WalkRoute::FindFreeCorner(glm::vec2 from, glm::vec2 to) const {
    const glm::vec2 usual = WalkSplitPoint(from, to, angles);
    // The second corner walks the same two parts in reverse order. From (0, 0) to (4, 2) with the
    // usual corner (2, 2), it is (2, 0).
    for (glm::vec2 corner : {usual, from + to - usual})
        if (Ground::PoorMansLinecast(from, corner) && Ground::PoorMansLinecast(corner, to)) return corner;
    return std::nullopt;
}

void WalkRoute::GoTo(glm::vec2 point, int halvings) {
    static constexpr float nothing = 1e-3f;  // stretches this short are only rounding errors
    if (glm::distance(place, point) < nothing) return;
    std::optional<glm::vec2> corner = FindFreeCorner(place, point);
    // Halving is worth trying only if the straight line is free. Four halvings give at most 16
    // pieces; after that, the usual corner is accepted even if it is off the floor.
    if (!corner && halvings > 0 && Ground::PoorMansLinecast(place, point)) {
        // Split it in two: smaller bends stay closer to the straight line.
        GoTo((place + point) / 2.0f, halvings - 1);
        // The first half has moved `place` to the middle, so this call covers the rest.
        return GoTo(point, halvings - 1);
    }
    if (!corner) corner = WalkSplitPoint(place, point, angles);
    // A stretch that already follows one of the angles has its corner at one end, which would add
    // a point without a distance to walk.
    if (glm::distance(place, *corner) >= nothing && glm::distance(*corner, point) >= nothing)
        corners.push_back(*corner);
    corners.push_back(place = point);
}

/// The point on the edge's bent path that corresponds to the nearest one on the straight edge.
glm::vec2 WalkRoute::OnBentEdge(const WalkGraph::PointOnEdge& nearest) const {
    const glm::vec2 from = nearest.edge.first->Place(), to = nearest.edge.second->Place();
    // Without a length there is no direction to normalize.
    if (from == to) return from;
    const glm::vec2 corner = WalkSplitPoint(from, to, angles);
    const glm::vec2 along = Normalized(to - from);
    const Line2 across(nearest.point, nearest.point + glm::vec2(-along.y, along.x));
    const auto before = Line2::Intersect(across, {from, corner});
    const auto after = Line2::Intersect(across, {corner, to});
    if (!Check(before || after, "AdventureCharacter: Could not find WalkSplit intersection")) return corner;
    // The lines are infinite, so both may be hit, one of them beyond the corner. For an edge from
    // (0, 0) to (4, 2) with the corner (2, 2) and the nearest point (2, 1), the hits are about
    // (1.67, 1.67) and (1.5, 2). The second lies outside its part, and the nearer one is right.
    const bool isBefore =
        before && (!after || glm::distance(*before, nearest.point) < glm::distance(*after, nearest.point));
    return isBefore ? *before : *after;
}

}  // namespace quib
