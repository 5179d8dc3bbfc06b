#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "battle/grid/attacks/DamageType.h"
#include "engine/references/Ref.h"

namespace quib {

class Cell;

/// How much it takes to push something. Data keeps the numbers.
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

/// How something is pushed.
struct PushConfig {
    WeightClass weight = WeightClass::None;  // only these are moved so
    int distance = 0;                        // in cells
    float speed = 0;                         // in units per second
    int bumpDamage = 0;                      // if it runs into something
    DamageType bumpDamageType = DamageType::Regular;
    int endDamage = 0;
    DamageType endDamageType = DamageType::Regular;
    Ref<Cell> nextCell{};  // where it is going; none if that is off the grid

    BOOST_DESCRIBE_CLASS(PushConfig, (),
                         (weight, distance, speed, bumpDamage, bumpDamageType, endDamage, endDamageType), (),
                         ())
};

}  // namespace quib
