#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Marks an object in a level's file as what the level is won by. Only for those who read the file: the
/// objectives decide.
class WinCondition : public Component {
    BOOST_DESCRIBE_CLASS(WinCondition, (Component), (), (), ())
};

}  // namespace quib
