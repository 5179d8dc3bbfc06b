#pragma once

#include "engine/drawing/Material.h"  // for the description
#include "engine/objects/Component.h"

namespace engine {

/// All renderers on its object and below sort as one thing, and among themselves by their own orders. Groups
/// can lie in groups.
class SortingGroup : public Component {
public:
    int sortingLayer = 0;
    int sortingOrder = 0;
    bool standsAlone = false;  // it lies in no other group, whatever is above it
    Ref<Material> material;    // for all in it that have none of their own

protected:
    void OnEnabled() override;

private:
    friend class Stage;

    bool isOnStage = false;

    BOOST_DESCRIBE_CLASS(SortingGroup, (Component), (sortingLayer, sortingOrder, standsAlone, material), (),
                         ())
};

}  // namespace engine
