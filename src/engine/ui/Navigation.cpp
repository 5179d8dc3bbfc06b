/*
 * Works out where a move from one control leads. Towards returns the links set by hand, Allows
 * tells whether the mode permits a direction, and FindNearest compares the bounds of the controls
 * on a canvas. None of them changes the selection.
 */
#include "engine/ui/Navigation.h"

#include <algorithm>
#include <limits>

#include "engine/objects/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UiRect.h"

namespace engine {

const Ref<Selectable>& Navigation::Towards(MoveDirection direction) const {
    // Static, because the returned reference must outlive the call.
    static const Ref<Selectable> nowhere;
    switch (direction) {
        case MoveDirection::Left: return left;
        case MoveDirection::Up: return up;
        case MoveDirection::Right: return right;
        case MoveDirection::Down: return down;
        case MoveDirection::None: break;
    }
    return nowhere;
}

// False for the modes None and Explicit, whatever the direction.
bool Navigation::Allows(MoveDirection direction) const {
    bool isSideways = direction == MoveDirection::Left || direction == MoveDirection::Right;
    return mode == NavigationMode::Automatic ||
           mode == (isSideways ? NavigationMode::Horizontal : NavigationMode::Vertical);
}

Selectable* FindNearest(Selectable& from, MoveDirection direction, bool wrapAround) {
    if (direction == MoveDirection::None) return nullptr;
    const int axis = direction == MoveDirection::Left || direction == MoveDirection::Right ? 0 : 1;
    const float sign = direction == MoveDirection::Left || direction == MoveDirection::Down ? -1 : 1;
    const Rect own = from.Area().Bounds();

    Selectable* nearest = nullptr;
    Selectable* farthestBehind = nullptr;
    float nearestCost = std::numeric_limits<float>::max();
    float farthestCost = nearestCost;
    Canvas* canvas = from.Owner().GetInParents<Canvas>();
    // Without a canvas, only controls on or below the starting object are considered.
    for (Selectable* other : (canvas ? canvas->Owner() : from.Owner()).AllInChildren<Selectable>()) {
        if (other == &from || !other->IsInteractable() || other->navigation.mode == NavigationMode::None)
            continue;
        const Rect bounds = other->Area().Bounds();
        const glm::vec2 way = bounds.Center() - own.Center();
        // How far the other lies off the direct way; 0 if it is straight ahead.
        const int across = 1 - axis;
        const float gap =
            std::max({0.0f, bounds.min[across] - own.Max()[across], own.min[across] - bounds.Max()[across]});
        const float ahead = way[axis] * sign;
        // The lowest cost wins, and lying off the way counts more than distance. A control 200
        // straight ahead costs 200; one 120 ahead with a gap of 30 and its center 50 across costs
        // 120 + 90 + 10 = 220 and loses.
        const float cost = ahead + 3 * gap + 0.2f * std::abs(way[across]);
        // The other center must lie beyond this control's own edge, so that neighbors lying almost
        // level don't count as ahead.
        if (ahead > own.size[axis] / 2 && cost < nearestCost) nearest = other, nearestCost = cost;
        // Behind, the distance is negative, so the lowest cost belongs to the farthest control:
        // -300 beats -100. That is where wrapping around leads.
        if (ahead < -own.size[axis] / 2 && cost < farthestCost) farthestBehind = other, farthestCost = cost;
    }
    return nearest || !wrapAround ? nearest : farthestBehind;
}

}  // namespace engine
