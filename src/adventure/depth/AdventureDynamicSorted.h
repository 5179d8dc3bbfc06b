#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class SortingGroup;
class SpriteRenderer;
}  // namespace engine

namespace quib {

class AdventureSortingGroup;

/// Keeps moving objects sorted among the things of the room they are in.
class AdventureDynamicSorted : public Component {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void FindParentGroup();

    Ref<Object> sortingReference;  // marks its foot; null: its own position

    Ref<SortingGroup> sortingGroup;
    Ref<SpriteRenderer> sprite;
    Ref<AdventureSortingGroup> parentGroup;
    uint32_t sortedVersion = 0;  // version of the transform at the last sorting

    BOOST_DESCRIBE_CLASS(AdventureDynamicSorted, (Component), (), (), (sortingReference))
};

}  // namespace quib
