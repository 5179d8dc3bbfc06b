#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// The name by which markers in a level's script find this element.
class TargetMarkerId : public Component {
public:
    std::string targetMarkerId;

private:
    BOOST_DESCRIBE_CLASS(TargetMarkerId, (Component), (targetMarkerId), (), ())
};

}  // namespace quib
