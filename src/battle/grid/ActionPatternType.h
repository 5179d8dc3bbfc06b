#pragma once

#include <boost/describe/enum.hpp>

#include "core/data/Flags.h"

namespace quib {

/// Whether a hero attacks alone or together with the other one, and how.
enum class ActionPatternType { Solo = 0, ComboDefense = 1, ComboAssist = 2, ComboAttack = 3 };
BOOST_DESCRIBE_ENUM(ActionPatternType, Solo, ComboDefense, ComboAssist, ComboAttack)

/// A set of action pattern types.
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
/// The only type in the mask. None counts as Solo, and so do several, which are logged.
ActionPatternType ToPatternType(ActionPatternMask mask);

}  // namespace quib
