#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Tells where the picture beside it stands on the floor, if that isn't its own position.
class AdventureSortingReference : public Component {
public:
    Ref<Object> sortingReference;
    int orderOffset = 0;  // for things that lie on something else

private:
    BOOST_DESCRIBE_CLASS(AdventureSortingReference, (Component), (sortingReference, orderOffset), (), ())
};

}  // namespace quib
