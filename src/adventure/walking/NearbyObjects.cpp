/*
 * Keeps a list of things in reach without duplicates and searches it for the nearest.
 */
#include "adventure/walking/NearbyObjects.h"

#include <algorithm>
#include <limits>

#include "adventure/house/IInteractive.h"

namespace quib {

bool NearbyObjects::Add(IInteractive& object) {
    if (std::ranges::find(objects, Ref(&object)) != objects.end()) return false;
    objects.push_back(&object);
    return true;
}

bool NearbyObjects::Remove(IInteractive& object) {
    return std::erase(objects, Ref(&object)) > 0;
}

IInteractive* NearbyObjects::FindNearest(glm::vec2 place) {
    // Destroyed things leave null references, which must go before DistanceTo is called on them.
    std::erase_if(objects, [](const Ref<IInteractive>& object) { return !object; });
    IInteractive* nearest = nullptr;
    float nearestDistance = std::numeric_limits<float>::infinity();
    for (size_t i = objects.size(); i-- > 0;) {
        const float distance = objects[i]->DistanceTo(place);
        // Going backwards, an equal distance doesn't replace the later thing already found.
        if (nearest && !(distance < nearestDistance)) continue;
        nearest = objects[i].Get();
        nearestDistance = distance;
    }
    return nearest;
}

}  // namespace quib
