#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// A name for somebody on the grid, by which a MovementMarkerElement finds him.
class TargetMarkerId : public Component {
public:
    std::string targetMarkerId;

private:
    BOOST_DESCRIBE_CLASS(TargetMarkerId, (Component), (targetMarkerId), (), ())
};

}  // namespace quib
