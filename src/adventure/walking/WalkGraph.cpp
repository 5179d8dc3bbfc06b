#include "adventure/walking/WalkGraph.h"

#include <algorithm>
#include <functional>
#include <glm/geometric.hpp>
#include <limits>

#include "adventure/walking/Ground.h"
#include "adventure/walking/WalkNode.h"
#include "core/collections/PooledDictionary.h"
#include "core/collections/PooledList.h"
#include "core/math/Line.h"
#include "core/math/Vectors.h"
#include "engine/objects/Object.h"

namespace quib {

WalkGraph::PointOnEdge WalkGraph::FindClosestEdge(glm::vec2 point, bool checkGround) {
    struct Near {
        WalkNode* node;
        float distance;
    };
    PooledList<Near> nodes;
    for (const Ref<WalkNode>& node : WalkNode::AllNodes())
        nodes.push_back({node.Get(), glm::distance(node->Place(), point)});
    std::ranges::stable_sort(nodes, {}, &Near::distance);

    PointOnEdge closest;
    float closestDistance = std::numeric_limits<float>::infinity();
    for (const Near& near : nodes) {
        for (WalkNode* next : near.node->Edges()) {
            const Line edge = Line::Segment(XY(near.node->Place(), 0), XY(next->Place(), 0));
            const glm::vec2 onEdge = edge.ClosestPointTo(XY(point, 0));
            const float distance = glm::distance(point, onEdge);
            // Sampling the floor is the slowest check, so it comes last.
            if (distance >= closestDistance || (checkGround && !Ground::PoorMansLinecast(point, onEdge)))
                continue;
            closest = {{near.node, next}, onEdge};
            closestDistance = distance;
        }
    }
    Edge& edge = closest.edge;
    if (edge.first && glm::distance(edge.second->Place(), point) < glm::distance(edge.first->Place(), point))
        std::swap(edge.first, edge.second);
    return closest;
}

namespace {

/// A node's entry in the A* search.
struct Record {
    WalkNode* node = nullptr;
    float score = 0;     // cost of the path so far
    float estimate = 0;  // `score` plus the estimated rest
    WalkNode* parent = nullptr;
};

/// Squared on purpose: prefers several short edges to one long edge, which might cross the middle of a room
/// where nobody would walk.
float Cost(const WalkNode& from, const WalkNode& to) {
    const glm::vec3 way = to.Owner().transform.WorldPosition() - from.Owner().transform.WorldPosition();
    return glm::dot(way, way);
}

}  // namespace

std::vector<WalkNode*> WalkGraph::FindPath(WalkNode& from, WalkNode& to) {
    if (&from == &to) return {&from};
    PooledDictionary<WalkNode*, Record> records;
    PooledList<Record> open;  // sorted, with the most promising last
    const auto sort = [&] { std::ranges::stable_sort(open, std::greater(), &Record::estimate); };
    records[&from] = {&from, 0, Cost(from, to), nullptr};
    open.push_back(records[&from]);
    while (!open.empty() && open.back().node != &to) {
        const Record current = open.back();
        open.pop_back();
        for (WalkNode* next : current.node->Edges()) {
            const float score = current.score + Cost(*current.node, *next);
            const auto known = records.find(next);
            if (known != records.end() && score >= known->second.score) continue;
            const Record record{next, score, score + Cost(*next, to), current.node};
            const auto waiting = std::ranges::find(open, next, &Record::node);
            if (waiting != open.end())
                *waiting = record;
            else if (known == records.end())  // nodes already visited are not reopened
                open.push_back(record);
            records[next] = record;
            sort();
        }
    }
    if (open.empty()) return {};

    std::vector<WalkNode*> path;
    for (WalkNode* node = &to; node; node = records[node].parent)
        path.push_back(node);
    std::ranges::reverse(path);
    return path;
}

}  // namespace quib
