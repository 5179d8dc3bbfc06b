/*
 * Answers queries by looping over the enabled colliders, and once a frame turns changes in their
 * overlaps into calls to handlers. UpdateOverlaps compares the pairs that touch now with those in
 * `overlaps`, ends the old ones and then begins the new ones. Removing a collider or switching off
 * a body ends its overlaps at once. All of this news goes through the queue in Notify, because
 * handlers may themselves move, add or switch off colliders.
 */
#include "engine/physics/Physics.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/OverlapHandler.h"

namespace engine {

static bool IsOn(const Collider& collider, int layers) {
    // Shifts the layer's bit to the bottom: layer 3 is in the mask 8, since 8 >> 3 is 1. With
    // allLayers each bit is set.
    return layers >> collider.Owner().Layer() & 1;
}

Physics::Physics() {
    World::Current().OnOverlaps.Subscribe(this, &Physics::UpdateOverlaps);
}

const std::vector<Collider*>& Physics::At(glm::vec2 point, int layers) {
    found.clear();
    for (Collider* collider : colliders)
        if (IsOn(*collider, layers) && collider->CanCollide() && collider->Covers(point))
            found.push_back(collider);
    return found;
}

std::optional<Physics::Hit> Physics::Cast(glm::vec2 from, glm::vec2 direction, float distance,
                                          int layers) const {
    std::optional<Hit> nearest;
    for (Collider* collider : colliders) {
        if (!IsOn(*collider, layers) || !collider->CanCollide()) continue;
        const std::optional<Shape::Hit> hit = collider->WorldShape().Cast(from, direction, distance);
        if (!hit) continue;
        // Ties are common at distance 0, where several colliders cover the start. With equal
        // layers too, the one enabled earlier stays.
        const bool isFirst = !nearest || hit->distance < nearest->distance ||
                             (hit->distance == nearest->distance &&
                              collider->Owner().Layer() > nearest->collider->Owner().Layer());
        if (isFirst) nearest = Hit{*hit, collider};
    }
    return nearest;
}

static void TellHandlers(Collider& trigger, Collider& other, bool hasBegun) {
    const auto told = trigger.Owner().Components();  // a handler may add some
    for (Component* component : told) {
        auto* handler = dynamic_cast<OverlapHandler*>(component);
        if (!handler || !component->IsActiveAndEnabled()) continue;
        // An exception that got past Notify would leave `news` filled, and later calls would then
        // only queue their news without telling it.
        try {
            hasBegun ? handler->OnOverlapBegun(other) : handler->OnOverlapEnded(other);
        } catch (...) {
            LogCurrentException(component, "an overlap");
        }
    }
}

void Physics::Notify(News told) {
    news.push_back(told);
    // If a handler of a beginning overlap switches its collider off, the end waits here until the
    // other handlers have heard of the beginning.
    if (news.size() > 1) return;  // the outermost call also tells this one
    for (size_t i = 0; i < news.size(); ++i) {
        // A copy, since a handler's news can make the vector move its elements. The loop uses an
        // index for the same reason.
        const News next = news[i];
        if (next.overlap.trigger && next.overlap.other)
            TellHandlers(*next.overlap.trigger, *next.overlap.other, next.hasBegun);
    }
    news.clear();
}

void Physics::SetIgnored(const Collider& one, const Collider& other, bool value) {
    // Removes the pair in either order, so that setting it twice keeps one entry, and drops pairs
    // of which one is gone.
    std::erase_if(ignored, [&](const auto& pair) {
        return !pair.first.IsAlive() || !pair.second.IsAlive() || pair == std::pair(one.Id(), other.Id()) ||
               pair == std::pair(other.Id(), one.Id());
    });
    if (value) ignored.emplace_back(one.Id(), other.Id());
}

bool Physics::AreIgnored(const Collider& one, const Collider& other) const {
    return std::ranges::any_of(ignored, [&](const auto& pair) {
        return pair == std::pair(one.Id(), other.Id()) || pair == std::pair(other.Id(), one.Id());
    });
}

std::vector<Physics::Overlap> Physics::FindOverlaps() const {
    std::vector<Overlap> all;
    for (size_t i = 0; i < colliders.size(); ++i) {
        Collider& one = *colliders[i];
        if (!one.AttachedBody() || !one.CanCollide()) continue;
        for (size_t j = 0; j < colliders.size(); ++j) {
            Collider& other = *colliders[j];
            // With bodies on colliders 0 and 2 but not on 1, the pairs tested are 0-1, 0-2 and
            // 2-1. Collider 1 is never `one`, so it can't be skipped for its lower index. The
            // check also keeps a collider from meeting itself.
            const bool isKnown = other.AttachedBody() && j <= i;  // found when it was `one`
            if (isKnown || other.AttachedBody() == one.AttachedBody() || !other.CanCollide() ||
                !(one.isTrigger || other.isTrigger) || AreIgnored(one, other) ||
                !one.WorldShape().Touches(other.WorldShape()))
                continue;
            // Two triggers give two overlaps, so that each one's handlers hear of the other.
            if (other.isTrigger) all.push_back({&other, &one});
            if (one.isTrigger) all.push_back({&one, &other});
        }
    }
    return all;
}

void Physics::UpdateOverlaps() {
    const std::vector<Overlap> present = FindOverlaps();
    const auto isOver = [&](const Overlap& overlap) {
        return std::ranges::find(present, overlap) == present.end();
    };
    EndOverlaps(isOver);
    for (const Overlap& overlap : present) {
        if (std::ranges::find(overlaps, overlap) != overlaps.end()) continue;
        // An earlier handler may have switched one of them off.
        if (!overlap.trigger || !overlap.other || !overlap.trigger->CanCollide() ||
            !overlap.other->CanCollide())
            continue;
        // Must be stored before the handlers run: if one of them switches a collider off,
        // EndOverlaps has to find this entry to report its end.
        overlaps.push_back(overlap);
        Notify({overlap, true});
    }
}

template <class Condition>
void Physics::EndOverlaps(const Condition& condition) {
    // Handlers may change `overlaps` during the loop, so it runs over a copy. Each entry is erased
    // before it is told, and so ends only once.
    std::vector<Overlap> ended;
    std::ranges::copy_if(overlaps, std::back_inserter(ended), condition);
    for (const Overlap& overlap : ended)
        if (std::erase(overlaps, overlap) > 0)
            Notify({overlap, false});  // or an earlier handler has ended it
}

void Physics::Remove(Collider& collider) {
    // Done first, so that handlers hearing of the end no longer find this collider with At or
    // Cast.
    std::erase(colliders, &collider);
    EndOverlaps(
        [&](const Overlap& overlap) { return overlap.trigger == &collider || overlap.other == &collider; });
}

void Physics::EndOverlapsOf(const Body& body) {
    const auto belongsToIt = [&](const Ref<Collider>& collider) {
        return collider && collider->AttachedBody() == &body;
    };
    EndOverlaps(
        [&](const Overlap& overlap) { return belongsToIt(overlap.trigger) || belongsToIt(overlap.other); });
}

}  // namespace engine
