#pragma once

#include "engine/drawing/Material.h"  // for the description
#include "engine/objects/Component.h"

namespace engine {

/// Sorts all renderers on its object and below as one thing, and among themselves by their own orders. Groups
/// can be nested.
class SortingGroup : public Component {
public:
    int sortingLayer = 0;
    int sortingOrder = 0;
    bool ignoresOuterGroups = false;  // ignores the groups around it
    Ref<Material> material;           // for renderers in it that have none

protected:
    void OnEnabled() override;

private:
    friend class Stage;

    bool isOnStage = false;

    BOOST_DESCRIBE_CLASS(SortingGroup, (Component),
                         (sortingLayer, sortingOrder, ignoresOuterGroups, material), (), ())
};

}  // namespace engine
