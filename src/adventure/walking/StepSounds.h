#pragma once

#include <boost/describe/class.hpp>

#include "adventure/walking/AdventureFloor.h"

namespace quib {

class SoundDef;

/// The sound of steps on one type of floor.
struct StepSounds {
    AdventureFloor::FloorType type = AdventureFloor::FloorType::Default;
    Ref<SoundDef> steps;

    BOOST_DESCRIBE_CLASS(StepSounds, (), (type, steps), (), ())
};

}  // namespace quib
