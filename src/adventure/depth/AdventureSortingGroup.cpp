/*
 * Turns positions on the floor into sorting orders, measured from the group's own object. Sort()
 * goes through the pictures and sorting groups below it and takes each one's reference and offset
 * from the AdventureSortingReference beside it, if there is one. The public overloads apply the
 * same formula to a single picture or group that the caller chooses.
 */
#include "adventure/depth/AdventureSortingGroup.h"

#include <cmath>

#include "adventure/depth/AdventureDynamicSorted.h"
#include "adventure/depth/AdventureSortingReference.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(AdventureSortingGroup)

int AdventureSortingGroup::GetSortingOrder(const Object& target, const Object* sortingReference) const {
    const glm::vec3 place = (sortingReference ? *sortingReference : target).transform.WorldPosition();
    const glm::vec3 fromHere = place - Owner().transform.WorldPosition();
    // Lower gives a higher order: 2 units below the group is 1000. Places less than about 0.002
    // units apart can get the same order.
    return int(std::nearbyint((fromHere.z - fromHere.y) * OrderPerUnit));
}

template <class T>
void AdventureSortingGroup::SetOrder(T& sorted, const Object* sortingReference, int orderOffset) const {
    // On another layer the order stays as it was set.
    if (sorted.sortingLayer == 0)
        sorted.sortingOrder = orderOffset + GetSortingOrder(sorted.Owner(), sortingReference);
}

void AdventureSortingGroup::Sort(SpriteRenderer& sprite, const Object* reference, int orderOffset) const {
    SetOrder(sprite, reference, orderOffset);
}

void AdventureSortingGroup::Sort(SortingGroup& group, const Object* reference, int orderOffset) const {
    SetOrder(group, reference, orderOffset);
}

template <class T>
void AdventureSortingGroup::SortByReference(T& sorted) const {
    const auto* reference = sorted.template Get<AdventureSortingReference>();
    SetOrder(sorted, reference ? reference->sortingReference.Get() : nullptr,
             reference ? reference->orderOffset : 0);
}

void AdventureSortingGroup::Sort() {
    for (SpriteRenderer* sprite : Owner().AllInChildren<SpriteRenderer>(Include::All)) {
        // These have to be sorted again whenever they move, so they are left to their own
        // component.
        if (sprite->Get<AdventureDynamicSorted>()) continue;
        // A picture inside a nested sorting group keeps its order there, since the second loop
        // places that group as a whole.
        const auto* whole = sprite->Owner().GetInParents<SortingGroup>();
        if (!whole || &whole->Owner() == &Owner()) SortByReference(*sprite);
    }
    for (SortingGroup* group : Owner().AllInChildren<SortingGroup>(Include::All))
        SortByReference(*group);
}

}  // namespace quib
