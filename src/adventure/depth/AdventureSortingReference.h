#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Says of the picture beside it where it stands on the floor, if that isn't its own place.
class AdventureSortingReference : public Component {
public:
    Ref<Object> sortingReference;
    int orderOffset = 0;  // for what lies on something else

private:
    BOOST_DESCRIBE_CLASS(AdventureSortingReference, (Component), (sortingReference, orderOffset), (), ())
};

}  // namespace quib
