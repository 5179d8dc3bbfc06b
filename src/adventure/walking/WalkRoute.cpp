#include "adventure/walking/WalkRoute.h"

#include <fmt/format.h>

#include <glm/geometric.hpp>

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
    const auto start = WalkGraph::FindClosestEdge(place, checkGround && Ground::IsGround(place));
    if (!start.edge.first) {
        problem = fmt::format("Could not find edge closest to start point ({}, {})", place.x, place.y);
        return;
    }
    const auto end = WalkGraph::FindClosestEdge(target, checkGround);
    if (!end.edge.first) {
        problem = fmt::format("Could not find edge closest to end point ({}, {})", target.x, target.y);
        return;
    }
    std::vector<WalkNode*> path;
    if (start.edge.IsSameAs(end.edge)) {
        if (!checkGround) return GoTo(target);
    } else {
        path = WalkGraph::FindPath(*start.edge.first, *end.edge.first);
        if (path.empty()) {
            problem = fmt::format("Could not find path from {} to {}", start.edge.first->Owner().Name(),
                                  end.edge.first->Owner().Name());
            return;
        }
        // Not back to the end of an edge on which the way lies anyway.
        const size_t count = path.size();
        const bool leavesOverEdge = count > 1 && path[1] == start.edge.second;
        const bool arrivesOverEdge = count > 1 && path[count - 2] == end.edge.second;
        if (arrivesOverEdge) path.pop_back();
        if (leavesOverEdge && !path.empty()) path.erase(path.begin());
    }
    GoOntoEdge(start);
    for (const WalkNode* node : path)
        GoTo(node->Place());
    GoOntoEdge(end);
    GoTo(target);
}

void WalkRoute::GoTo(glm::vec2 point, int halvings) {
    static constexpr float nothing = 1e-3f;  // rounding alone makes no piece of a way
    if (glm::distance(place, point) < nothing) return;
    const auto isFreeOver = [&](glm::vec2 corner) {
        return Ground::PoorMansLinecast(place, corner) && Ground::PoorMansLinecast(corner, point);
    };
    glm::vec2 corner = WalkSplitPoint(place, point, angles);
    if (!isFreeOver(corner)) {
        // Around the other corner, or in smaller bends that keep closer to the straight way.
        const glm::vec2 other = place + point - corner;
        if (isFreeOver(other)) {
            corner = other;
        } else if (halvings > 0 && Ground::PoorMansLinecast(place, point)) {
            GoTo((place + point) / 2.0f, halvings - 1);
            return GoTo(point, halvings - 1);
        }
    }
    if (glm::distance(place, corner) >= nothing && glm::distance(corner, point) >= nothing)
        corners.push_back(corner);
    corners.push_back(place = point);
}

/// The edge is walked as bent as any other way, so its nearest point lies beside the straight one.
void WalkRoute::GoOntoEdge(const WalkGraph::PointOnEdge& nearest) {
    const glm::vec2 from = nearest.edge.first->Place(), to = nearest.edge.second->Place();
    if (from == to) return GoTo(from);
    const glm::vec2 corner = WalkSplitPoint(from, to, angles);
    const glm::vec2 along = Normalized(to - from);
    const Line2 across(nearest.point, nearest.point + glm::vec2(-along.y, along.x));
    const auto before = Line2::Intersect(across, {from, corner});
    const auto after = Line2::Intersect(across, {corner, to});
    if (!Check(before || after, "AdventureCharacter: Could not find WalkSplit intersection"))
        return GoTo(corner);
    const bool isBefore =
        before && (!after || glm::distance(*before, nearest.point) < glm::distance(*after, nearest.point));
    GoTo(isBefore ? *before : *after);
}

}  // namespace quib
