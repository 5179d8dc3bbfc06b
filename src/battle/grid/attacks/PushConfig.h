#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "battle/grid/attacks/DamageType.h"
#include "engine/references/Ref.h"

namespace quib {

class Cell;

/// How hard something is to push.
enum class WeightClass {
    None = 0,
    Light = 1,
    Medium = 2,
    Heavy = 3,
    Massive = 4,
    MediumCube = 10,
    HeavyCube = 11,
    LightCube = 12,
};
BOOST_DESCRIBE_ENUM(WeightClass, None, Light, Medium, Heavy, Massive, MediumCube, HeavyCube, LightCube)

/// How a push moves elements of one weight.
struct PushConfig {
    WeightClass weight = WeightClass::None;  // the only weight class it applies to
    int distance = 0;                        // in cells
    float speed = 0;                         // in units per second
    int bumpDamage = 0;                      // to both, if it runs into something
    DamageType bumpDamageType = DamageType::Regular;
    int endDamage = 0;
    DamageType endDamageType = DamageType::Regular;
    Ref<Cell> nextCell{};  // the destination; null if that is off the grid

    BOOST_DESCRIBE_CLASS(PushConfig, (),
                         (weight, distance, speed, bumpDamage, bumpDamageType, endDamage, endDamageType), (),
                         ())
};

}  // namespace quib
