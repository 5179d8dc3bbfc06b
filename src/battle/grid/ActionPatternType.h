#pragma once

#include <boost/describe/enum.hpp>

#include "core/data/Flags.h"

namespace quib {

/// How a hero attacks: alone, or as one of the two sides of a combination.
enum class ActionPatternType { Solo = 0, ComboDefense = 1, ComboAssist = 2, ComboAttack = 3 };
BOOST_DESCRIBE_ENUM(ActionPatternType, Solo, ComboDefense, ComboAssist, ComboAttack)

/// Several of them.
enum class ActionPatternMask {
    None = 0,
    Solo = 1,
    ComboDefense = 2,
    ComboAssist = 4,
    ComboAttack = 8,
    AllCombos = ComboDefense | ComboAssist | ComboAttack,
    All = -1
};
BOOST_DESCRIBE_ENUM(ActionPatternMask, None, Solo, ComboDefense, ComboAssist, ComboAttack, AllCombos, All)
constexpr void IsSetOfFlags(ActionPatternMask) {}

constexpr ActionPatternMask ToPatternMask(ActionPatternType type) {
    return ActionPatternMask(1 << int(type));
}

}  // namespace quib
