#pragma once

#include <boost/describe/enum.hpp>

#include "core/data/Flags.h"

namespace quib {

enum class ObjectiveState {
    Inactive = 0,
    Active = 1,
    Reached = 2,
    AncestorsReached = 4,
    SelfAndAncestorsReached = 6,
    Optional = 8,  // the level can be won without it
    Cleared = 16,  // reached when the level was played before
};
constexpr void IsSetOfFlags(ObjectiveState) {}

}  // namespace quib
