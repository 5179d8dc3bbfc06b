#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// The name by which a marker of a level's script finds this element.
class TargetMarkerId : public Component {
public:
    std::string targetMarkerId;

private:
    BOOST_DESCRIBE_CLASS(TargetMarkerId, (Component), (targetMarkerId), (), ())
};

}  // namespace quib
