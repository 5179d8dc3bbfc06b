/*
 * Finds out what a tap means from the colliders at its point. Triggers and things are collected in
 * one pass; only if there are none is a place to walk to looked for.
 */
#include "adventure/input/TapTarget.h"

#include <glm/geometric.hpp>
#include <limits>

#include "adventure/house/IInteractive.h"
#include "adventure/input/AdventureTapTrigger.h"
#include "adventure/walking/Ground.h"
#include "adventure/walking/WalkGraph.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Object.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace quib {

/// When pictures overlap, the player means the one in front.
static int DrawingOrder(const Collider& collider) {
    // Something without a picture lies behind all that have one.
    const auto* picture = collider.Get<Renderer>();
    return picture ? picture->sortingOrder : std::numeric_limits<int>::min();
}

static std::optional<glm::vec2> NearestFloor(glm::vec2 point) {
    const WalkGraph::PointOnEdge way = WalkGraph::FindClosestEdge(point, false);
    if (!way.edge.first) return std::nullopt;
    // Goes from the tapped point towards the nearest path, so that the first hit is where the
    // floor begins on that side.
    const auto hit = World::Current().Part<Physics>().Cast(
        point, way.point - point, glm::distance(way.point, point), Ground::GroundLayerMask);
    if (!hit || hit->collider->Owner().Layer() == Ground::NotGroundLayer) return std::nullopt;
    // Slightly inside the edge, or on the path itself where the floor is too narrow for that.
    static constexpr float inwards = 0.1f;
    // The normal points out of the floor, back towards the tap, so subtracting it leads inwards.
    const glm::vec2 inside = hit->point - hit->normal * inwards;
    return Ground::IsGround(inside) ? inside : way.point;
}

TapTarget::TapTarget(glm::vec2 point) {
    const std::vector<Collider*> found = World::Current().Part<Physics>().At(point);
    int frontmost = 0;
    for (const Collider* collider : found) {
        if (!trigger) trigger = collider->Get<AdventureTapTrigger>();
        auto* candidate = collider->Get<IInteractive>();
        const int order = candidate ? DrawingOrder(*collider) : 0;
        // The first candidate is taken whatever its order. Later ones must be strictly in front:
        // of the orders 3, 5 and 5, the second wins.
        if (!candidate || (interactive && order <= frontmost)) continue;
        interactive = candidate;
        frontmost = order;
    }
    if (trigger || interactive) return;
    floor = Ground::GetGround(found).floor ? point : NearestFloor(point);
}

}  // namespace quib
