#pragma once

#include <boost/describe/class.hpp>

#include "adventure/walking/AdventureFloor.h"

namespace quib {

class SoundDef;

/// How feet sound on a kind of floor.
struct StepSounds {
    AdventureFloor::FloorType type = AdventureFloor::FloorType::Default;
    Ref<SoundDef> steps;

    BOOST_DESCRIBE_CLASS(StepSounds, (), (type, steps), (), ())
};

}  // namespace quib
