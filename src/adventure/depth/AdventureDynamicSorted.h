#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class SortingGroup;
class SpriteRenderer;
}  // namespace engine

namespace quib {

class AdventureSortingGroup;

/// Sorts what moves about, among the things of the room in which it is.
class AdventureDynamicSorted : public Component {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void FindParentGroup();

    Ref<Object> sortingReference;  // where it stands; none: its own place

    Ref<SortingGroup> sortingGroup;
    Ref<SpriteRenderer> sprite;
    Ref<AdventureSortingGroup> parentGroup;
    uint32_t sortedVersion = 0;  // of the transform

    BOOST_DESCRIBE_CLASS(AdventureDynamicSorted, (Component), (), (), (sortingReference))
};

}  // namespace quib
