/*
 * Has an AdventureSortingGroup above it sort its sorting group or sprite again when its transform
 * has changed. Each frame first settles which group that is, then compares the transform's version
 * with the one last sorted. Enabling and each new search reset sortedVersion to 0 to ask for a
 * fresh sort.
 */
#include "adventure/depth/AdventureDynamicSorted.h"

#include "adventure/depth/AdventureSortingGroup.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(AdventureDynamicSorted)

void AdventureDynamicSorted::OnEnabled() {
    sortingGroup = Get<SortingGroup>();
    sprite = Get<SpriteRenderer>();
    sortedVersion = 0;
    if (sortingGroup || sprite) return;
    LogWarning("AdventureDynamicSorted: {0} has no sorting group or sprite renderer", Owner().Path());
    // OnFrame uses the sprite unchecked when there is no sorting group, so it must not run with
    // neither.
    SetEnabled(false);
}

void AdventureDynamicSorted::FindParentGroup() {
    // No new search while the known group is still above this object.
    if (parentGroup && Owner().Parent() && Owner().IsBelow(parentGroup->Owner())) return;
    auto* group = Owner().Parent() ? Owner().GetInParents<AdventureSortingGroup>() : nullptr;
    parentGroup = group && group->IsActiveAndEnabled() ? group : nullptr;
    sortedVersion = 0;
}

void AdventureDynamicSorted::OnFrame() {
    FindParentGroup();
    const uint32_t version = Owner().transform.Version();
    // Without a group sortedVersion is left alone, and the search is repeated in the next frame.
    if (!parentGroup || version == sortedVersion) return;
    if (sortingGroup)
        parentGroup->Sort(*sortingGroup, sortingReference.Get(), 0);
    else
        parentGroup->Sort(*sprite, sortingReference.Get(), 0);
    sortedVersion = version;
}

}  // namespace quib
