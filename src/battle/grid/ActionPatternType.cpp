/*
 * Turns a one-bit action mask back into its pattern type, the inverse of ToPatternMask: mask 4 is
 * 1 << 2 and gives ComboAssist.
 */
#include "battle/grid/ActionPatternType.h"

#include "core/Engine.h"
#include "engine/log/Log.h"

namespace quib {

ActionPatternType ToPatternType(ActionPatternMask mask) {
    switch (mask) {
        case ActionPatternMask::None:
        case ActionPatternMask::Solo: return ActionPatternType::Solo;
        case ActionPatternMask::ComboDefense: return ActionPatternType::ComboDefense;
        case ActionPatternMask::ComboAssist: return ActionPatternType::ComboAssist;
        case ActionPatternMask::ComboAttack: return ActionPatternType::ComboAttack;
        // Unions such as AllCombos (14) and All (-1) land here too.
        default: break;
    }
    LogError("ActionPatternMask has multiple/invalid bits set: {0}", mask);
    return ActionPatternType::Solo;
}

}  // namespace quib
