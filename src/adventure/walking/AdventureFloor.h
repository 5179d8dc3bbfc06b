#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// The material of a floor collider, for the sound of steps.
class AdventureFloor : public Component {
public:
    enum class FloorType { Default = 0, Tatami = 1, Grass = 2, Wood = 3, Carpet = 4 };
    BOOST_DESCRIBE_NESTED_ENUM(FloorType, Default, Tatami, Grass, Wood, Carpet)

    FloorType type = FloorType::Default;

private:
    BOOST_DESCRIBE_CLASS(AdventureFloor, (Component), (type), (), ())
};

}  // namespace quib
